import { type FormEvent, type ReactNode, useId, useRef } from 'react'
import { flushSync } from 'react-dom'
import { useTranslation } from 'react-i18next'
import { Button } from '../../components/Button/Button'
import { classes } from '../../components/classes'
import { Modal, ModalButtons, ModalContent } from '../../components/Modal/Modal'
import type { DeviceForm } from './useDeviceForm'
import styles from './form.module.css'

export interface FormFrameProps {
  /** The ids of the buttons begin with it. */
  id: string
  title: string
  description?: string
  form: Pick<DeviceForm<object>, 'state' | 'failure' | 'showErrors'>
  /** The names of the fields that keep the form from being sent. Sending it nevertheless shows what is wrong with them. */
  errors?: readonly string[]
  /** Without it the form has nothing to send. */
  onSubmit?: () => void
  /** Something else keeps the form from being sent. */
  isBlocked?: boolean
  /** Leaves the form. */
  closeModal: () => void
  cancelText?: string
  submitText?: string
  /** In place of the submit button's text while the device is asked. */
  waitingText?: string
  testId?: string
  children: ReactNode
}

/** A form in a dialog: Enter sends it, Escape leaves it. */
export function FormDialog(props: FormFrameProps) {
  const { id, title, description, closeModal, testId, children } = props
  const frame = useFormFrame(props)
  return (
    <Modal id={id} data-testid={testId} className={styles.dialog} aria-labelledby="modal-content-title" onClose={closeModal}>
      <form {...frame.form}>
        <ModalContent title={title} description={description}>
          <div className={styles.fields}>{children}</div>
        </ModalContent>
        <ModalButtons>{frame.footer}</ModalButtons>
      </form>
    </Modal>
  )
}

/** The same form as a part of a page. */
export function FormSection(props: FormFrameProps) {
  const { id, title, description, testId, children } = props
  const titleId = useId()
  const frame = useFormFrame(props)
  return (
    <section id={id} data-testid={testId} aria-labelledby={titleId}>
      <form {...frame.form}>
        <h2 id={titleId}>{title}</h2>
        {description && <p>{description}</p>}
        <div className={styles.fields}>{children}</div>
        <div className={styles.buttons}>{frame.footer}</div>
      </form>
    </section>
  )
}

function useFormFrame(props: FormFrameProps) {
  const { id, form, errors = [], onSubmit, isBlocked, closeModal, cancelText = 'BUTTONS.CANCEL' } = props
  const { t } = useTranslation()
  const element = useRef<HTMLFormElement>(null)

  function submit(event: FormEvent) {
    event.preventDefault()
    event.stopPropagation()
    if (errors.length === 0) return isBlocked ? undefined : onSubmit?.()
    flushSync(() => form.showErrors(errors))
    element.current?.querySelector<HTMLElement>('[aria-invalid="true"]')?.focus()
  }

  return {
    form: {
      ref: element,
      className: classes(styles.form, form.state === 'sending' && styles.sending),
      'aria-busy': form.state === 'sending',
      noValidate: true,
      onSubmit: submit,
    },
    footer: (
      <>
        {/* The toast has said it aloud. */}
        {form.failure && <p className={styles.failure}>{t(form.failure)}</p>}
        <Button id={`${id}-cancel-button`} onClick={() => closeModal()}>
          {t(cancelText)}
        </Button>
        {onSubmit && <SubmitButton {...props} isBlocked={isBlocked || errors.length > 0} />}
      </>
    ),
  }
}

export type SubmitButtonProps = Pick<FormFrameProps, 'id' | 'form' | 'isBlocked' | 'submitText' | 'waitingText'>

/**
 * Sends the form that it stands in, and shows that it waits. It keeps the focus while it can't be used, so that the user
 * is still there when the answer comes.
 */
export function SubmitButton({ id, form, isBlocked, submitText = 'BUTTONS.APPLY', waitingText = 'BUTTONS.APPLYING' }: SubmitButtonProps) {
  const { t } = useTranslation()
  const isWaiting = form.state === 'sending'
  return (
    <>
      <Button id={`${id}-submit-button`} type="submit" variant="primary" aria-disabled={isWaiting || isBlocked || undefined}>
        {isWaiting && <span className={styles.spinner} aria-hidden />}
        {t(isWaiting ? waitingText : submitText)}
      </Button>
      <span id={`${id}-status-message`} role="status" aria-live="polite" aria-atomic className="visually-hidden">
        {isWaiting && t(waitingText)}
      </span>
    </>
  )
}

import { type FocusEvent, type KeyboardEvent, useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { DEVICE_NAME_LENGTH } from '#shared/constants/device-settings'
import { IconButton } from '../../components/Button/Button'
import { hasLeft } from '../../components/focus'
import { SvgCancel } from '../../components/Icons/Icons'
import { useNameCross } from '../../components/useNameCross'
import styles from './DeviceNameEditor.module.css'

interface DeviceNameEditorProps {
  currentName: string
  /** The product's own name. */
  originalName: string
  /** An empty name restores the product's own name. */
  onSave: (name: string) => void
  onCancel: () => void
}

export function DeviceNameEditor({ currentName, originalName, onSave, onCancel }: DeviceNameEditorProps) {
  const { t } = useTranslation()
  const [typed, setTyped] = useState(currentName)
  const editor = useRef<HTMLDivElement>(null)
  const field = useRef<HTMLTextAreaElement>(null)
  useEffect(() => field.current?.select(), [])

  const name = typed.trim()
  const isNewName = name !== '' && name !== currentName
  const cross = useNameCross(currentName, originalName)

  function handleKeyDown(event: KeyboardEvent) {
    // While an input method composes a character, Enter and Escape are meant for it.
    if (event.nativeEvent.isComposing) return
    if (event.key === 'Escape') onCancel()
    if (event.key !== 'Enter') return
    event.preventDefault()
    if (isNewName) onSave(name)
  }

  function handleBlur(event: FocusEvent) {
    if (!hasLeft(editor.current, event)) return
    if (isNewName) onSave(name)
    else onCancel()
  }

  return (
    <div ref={editor} className={styles.editor} onBlur={handleBlur}>
      <textarea
        ref={field}
        rows={1}
        maxLength={DEVICE_NAME_LENGTH}
        className={styles.field}
        aria-label={t('DETAIL.OVERVIEW.RENAME_YOUR_DEVICE')}
        placeholder={currentName}
        value={typed}
        onChange={(event) => setTyped(event.target.value)}
        onKeyDown={handleKeyDown}
      />
      <IconButton
        label={cross.label}
        title={cross.label}
        className={styles.cross}
        onClick={() => (cross.restoresOwnName ? onSave('') : onCancel())}
      >
        <SvgCancel size={16} />
      </IconButton>
    </div>
  )
}

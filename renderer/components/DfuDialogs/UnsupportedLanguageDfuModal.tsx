import { useId } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../Button/Button'
import { SvgTriangleWarning } from '../Icons/Icons'
import { Illustration } from '../Illustration/Illustration'
import { Modal, ModalButtons, ModalContent } from '../Modal/Modal'
import styles from './DfuDialogs.module.css'

/** Tells that an update can't start because the new firmware lacks the device's language. */
export function UnsupportedLanguageDfuModal({ productName, onClose }: { productName: string; onClose: () => void }) {
  const { t } = useTranslation()
  const textId = useId()
  return (
    <Modal data-testid="unsupported-language-dfu-modal" className={styles.dialog} onClose={onClose}>
      <Illustration scene="disconnected" className={styles.picture} />
      <ModalContent title={t('DFU.UNSUPPORTED_LANGUAGE_MODAL.TITLE')} description={productName}>
        <p id={textId} className={styles.strip}>
          <SvgTriangleWarning />
          <span>
            {t('DFU.UNSUPPORTED_LANGUAGE_MODAL.DESCRIPTION')} <strong>{t('DFU.UNSUPPORTED_LANGUAGE_MODAL.DESCRIPTION_BOLD')}</strong>
          </span>
        </p>
      </ModalContent>
      <ModalButtons>
        <Button variant="primary" aria-describedby={textId} onClick={onClose}>
          {t('BUTTONS.OK')}
        </Button>
      </ModalButtons>
    </Modal>
  )
}

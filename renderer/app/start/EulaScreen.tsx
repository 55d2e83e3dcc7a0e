import { type SyntheticEvent, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { EULA_URL } from '#shared/constants/links'
import { desktopBridge } from '../../bridge'
import { Button } from '../../components/Button/Button'
import { CheckBox } from '../../components/CheckBox/CheckBox'
import { keyWrapOnClickSimple } from '../../components/keyWrapOnClickSimple'
import { Modal } from '../../components/Modal/Modal'
import { DalvoLogo } from './DalvoLogo'
import styles from './EulaScreen.module.css'

export function EulaScreen({ onAccept }: { onAccept: () => void }) {
  const { t } = useTranslation()
  const [agreed, setAgreed] = useState(false)
  // Opens the agreement without ticking the check box, in whose label the link lies.
  const openAgreement = (event: SyntheticEvent) => {
    event.preventDefault()
    event.stopPropagation()
    desktopBridge.openExternalUrl(EULA_URL)
  }

  return (
    <>
      <div className={styles.background}>
        <DalvoLogo />
      </div>
      <Modal id="eula-modal" className={styles.card} aria-labelledby="eula-title" onClose={() => desktopBridge.closeMainWindow()}>
        <h1 id="eula-title">{t('EULA.FIRST_THINGS_FIRST')}</h1>
        <div className={styles.agreement}>
          <CheckBox id="eula-checkbox" checked={agreed} func={() => setAgreed(!agreed)} />
          <label id="eula-description" htmlFor="eula-checkbox">
            {t('EULA.I_AGREE')}{' '}
            <a id="eula-link" href={EULA_URL} onClick={openAgreement} onKeyDown={keyWrapOnClickSimple(openAgreement)}>
              {t('EULA.VEXO_EULA')}
            </a>
          </label>
        </div>
        <div className={styles.buttons}>
          <Button id="eula-cancel-button" onClick={() => desktopBridge.closeMainWindow()}>
            {t('BUTTONS.CANCEL')}
          </Button>
          <Button id="eula-proceed-button" variant="primary" disabled={!agreed} onClick={onAccept}>
            {t('BUTTONS.PROCEED')}
          </Button>
        </div>
      </Modal>
    </>
  )
}

import { useEffect, useId, useState } from 'react'
import type { PushListener } from '#bridge/contract'
import { selectCloudEnvironment } from '#shared/store/selectors'
import { desktopBridge } from '../../bridge'
import { Button } from '../../components/Button/Button'
import { useAppSelector } from '../../state'
import styles from './SecretScreen.module.css'

const ENVIRONMENTS = ['Production', 'Staging', 'Development', 'Custom']

/** The script that switches the device service and all its clients to another cloud environment. */
function useEnvironmentScript(): string | undefined {
  const [script, setScript] = useState<string>()
  useEffect(() => {
    const receive: PushListener<'environmentData'> = (_event, { scripts }) => setScript(Object.values(scripts)[0])
    desktopBridge.hostChannel.on('environmentData', receive)
    return () => void desktopBridge.hostChannel.removeListener('environmentData', receive)
  }, [])
  return script
}

export function EnvironmentRow() {
  const environment = useAppSelector(selectCloudEnvironment)
  const script = useEnvironmentScript()
  const scriptId = useId()
  return (
    <div className={styles.environment}>
      <p>
        <strong>Current Environment:</strong> {environment}
      </p>
      <p>
        <strong>Environment change script:</strong>
      </p>
      <div className={styles.controls}>
        {ENVIRONMENTS.map((name) => (
          <Button key={name} onClick={() => desktopBridge.getEnvironmentData(name)}>
            {name}
          </Button>
        ))}
      </div>
      {script !== undefined && (
        <>
          <label htmlFor={scriptId}>Environment Script:</label>
          <p>Copy and paste the script below into an Elevated PowerShell prompt to switch environments.</p>
          <textarea id={scriptId} className={styles.script} rows={10} cols={80} readOnly value={script} />
        </>
      )}
    </div>
  )
}

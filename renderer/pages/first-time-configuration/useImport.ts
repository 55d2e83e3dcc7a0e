import { useEffect, useEffectEvent, useState } from 'react'
import { DEVICE_SETTING_SHOW_FTC } from '#shared/constants/device-settings'
import { readFlag } from '#shared/device-settings/values'
import { postponeRestart } from '#shared/slices/ftc'
import { readDeviceSetting } from '../../ocs/requests'
import { hasFactoryPassword } from '../../room-devices/password/passwords'
import { useAppDispatch, useAppSelector } from '../../state'
import { type Step, useIsHere } from './steps'

/** How far the import of a configuration has come. "overdue" means that the device takes too long to restart. */
export type Import = 'choosing' | 'imported' | 'postponed' | 'restarting' | 'away' | 'overdue' | 'back'

const LONGEST_RESTART_MS = 5 * 60_000
/** How long a device may still report itself as new after it was set up. */
const NOTICES_WITHIN_MS = 10_000
const READ_EVERY_MS = 1000

/** Whether the import has set up the device: it has a password of its own, and no longer reports itself as new. */
async function isSetUp(deviceId: string, isWanted: () => boolean): Promise<boolean> {
  if (await hasFactoryPassword(deviceId)) return false
  const end = Date.now() + NOTICES_WITHIN_MS
  while (isWanted() && Date.now() < end) {
    const isNew = await readDeviceSetting(deviceId, DEVICE_SETTING_SHOW_FTC)
    if (readFlag(isNew) === false) return true
    await new Promise((resolve) => setTimeout(resolve, READ_EVERY_MS))
  }
  return false
}

/** Follows a device through an import and the restart after it, and then leads the user to the next step needed. */
export function useImport(deviceId: string, goTo: (step: Step) => void) {
  const dispatch = useAppDispatch()
  const isHere = useIsHere(deviceId)
  const isDescribed = useAppSelector((state) => state.devicesReducer.describedDevices[deviceId] === true)
  const [progress, setProgress] = useState<Import>()
  if (progress === 'restarting' && !isHere) setProgress('away')
  if ((progress === 'away' || progress === 'overdue') && isHere) setProgress('back')

  useEffect(() => {
    // Ends the wait if the device doesn't come back, or its restart went unnoticed.
    if (progress !== 'restarting' && progress !== 'away') return
    const timer = setTimeout(() => setProgress('overdue'), LONGEST_RESTART_MS)
    return () => clearTimeout(timer)
  }, [progress])

  const goesOn = isDescribed && (progress === 'postponed' || progress === 'back')
  const goOn = useEffectEvent(goTo)
  useEffect(() => {
    if (!goesOn) return
    // False after the user has left the page, so that he isn't led on.
    let isWanted = true
    void isSetUp(deviceId, () => isWanted).then((isDone) => isWanted && goOn(isDone ? 'setup-complete' : 'device-info'))
    return () => void (isWanted = false)
  }, [goesOn, deviceId])

  function postpone() {
    dispatch(postponeRestart({ deviceId }))
    setProgress('postponed')
  }

  return { progress, setProgress, postpone }
}

import { useEffect, useMemo, useState } from 'react'
import type { DeviceRecord } from '#shared/slices/devices'
import { selectUIControls } from '../../devices/selectors'
import { useAppSelector } from '../../state'
import { readMovementControls } from './movement-controls'
import { type Held, Steering } from './steering'

/** Lets buttons and keys move the camera while its controls are shown. */
export function useSteering({ deviceId, deviceType }: DeviceRecord) {
  const settings = useAppSelector((state) => selectUIControls(state, deviceId))
  const controls = useMemo(() => readMovementControls(settings, deviceType), [settings, deviceType])
  const [held, setHeld] = useState<Held>()
  const steering = useMemo(() => new Steering(deviceId, setHeld), [deviceId])
  useEffect(() => steering.update(controls), [steering, controls])
  useEffect(() => steering.listen(), [steering])
  return { steering, held, ranges: controls.ranges }
}

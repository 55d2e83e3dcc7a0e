import { desktopBridge } from '../../bridge'
import { setDeviceSetting } from '../../ocs/requests'
import { CameraMovement } from './movement'
import { type Control, type Direction, getMove, type Modifiers, type MovementControls } from './movement-controls'

/** The movement for which the user holds down a button or key. */
export interface Held {
  control: Control
  direction: Direction
}

const KEYS: Record<string, Held | undefined> = {
  ArrowRight: { control: 'pan', direction: 1 },
  ArrowLeft: { control: 'pan', direction: -1 },
  ArrowUp: { control: 'tilt', direction: 1 },
  ArrowDown: { control: 'tilt', direction: -1 },
  '+': { control: 'zoom', direction: 1 },
  '-': { control: 'zoom', direction: -1 },
}

/** Elements that use the arrow keys, "+" or "-" themselves, such as text fields and open menus. Tabs keep the keys that they use from us. */
const KEY_OWNERS = [
  ...['input:not([type=checkbox])', 'textarea', 'select', '[contenteditable]'],
  ...['[role=menu]', '[role=listbox]', '[role=dialog]', '[role=alertdialog]', 'header:has([aria-expanded=true])'],
].join()

/** Identifies a key by its place, as the same key types "+" with Shift and "=" without. */
const physicalKey = ({ code, key }: KeyboardEvent) => code || key

/** Moves the camera while a button or key is held. Also stops it when the release may go unnoticed, as in a hidden window. */
export class Steering {
  private controls: MovementControls = { ranges: {}, home: [] }
  private held?: Held
  private heldKey?: string
  private readonly movement: CameraMovement

  constructor(
    private readonly deviceId: string,
    private readonly onChange: (held: Held | undefined) => void,
  ) {
    this.movement = new CameraMovement(deviceId)
  }

  /** Replaces the controls by the camera's current ones. Ends a movement whose control is gone. */
  update(controls: MovementControls): void {
    this.controls = controls
    if (this.held && !controls.ranges[this.held.control]) this.release()
  }

  /** Starts a movement. Returns false if the camera lacks the control. */
  press(held: Held, modifiers: Modifiers): boolean {
    const range = this.controls.ranges[held.control]
    if (!range) return false
    this.hold(held)
    this.movement.start(getMove(range, held.direction, modifiers))
    return true
  }

  release = (): void => {
    this.heldKey = undefined
    this.hold(undefined)
    this.movement.end()
  }

  /** Moves the camera to its home position. */
  reset = (): void => {
    for (const [name, value] of this.controls.home) void setDeviceSetting(this.deviceId, name, value)
  }

  /** Listens to the keys wherever the focus is. The returned function ends that, and any movement. */
  listen(): () => void {
    const listeners = new AbortController()
    const { signal } = listeners
    window.addEventListener('keydown', this.handleKeyDown, { signal })
    window.addEventListener('keyup', this.handleKeyUp, { signal })
    window.addEventListener('blur', this.release, { signal })
    document.addEventListener('visibilitychange', this.release, { signal })
    document.addEventListener('focusout', this.handleFocusOut, { signal })
    return () => {
      listeners.abort()
      this.release()
    }
  }

  private hold(held: Held | undefined): void {
    if (held === this.held) return
    this.held = held
    this.onChange(held)
  }

  private handleKeyDown = (event: KeyboardEvent): void => {
    // Stops the camera when the command key is pressed: macOS then no longer reports the release of other keys.
    if (event.metaKey && this.heldKey) this.release()
    if (this.heldKey) {
      if (physicalKey(event) === this.heldKey) event.preventDefault()
      return
    }
    const { key, repeat, isComposing, altKey, ctrlKey, metaKey, defaultPrevented, target } = event
    if (repeat || isComposing || altKey || metaKey || defaultPrevented) return
    if (target instanceof Element && target.closest(KEY_OWNERS)) return
    // With Ctrl these keys zoom the window, except on macOS.
    if (ctrlKey && (key === '+' || key === '-') && desktopBridge.platform !== 'darwin') return
    if (key === 'Home') this.reset()
    else if (KEYS[key] && this.press(KEYS[key], event)) this.heldKey = physicalKey(event)
    else return
    event.preventDefault()
  }

  private handleKeyUp = (event: KeyboardEvent): void => {
    if (this.heldKey && physicalKey(event) === this.heldKey) this.release()
  }

  private handleFocusOut = (): void => {
    if (this.heldKey) this.release()
  }
}

import { CONTROL_SETTING_SNAPSHOT_FILETYPES, CONTROL_SETTING_SNAPSHOT_PNG_MIME_TYPE } from '#shared/constants/device-settings'
import { log } from '#shared/log'
import { postNotificationI18n } from '#shared/notifications/toasts'
import { getSaveFilePath, writeFile } from '../../files'

/** The preview's current picture, as a PNG in the camera's resolution. */
async function captureFrame(video: HTMLVideoElement): Promise<Uint8Array> {
  const surface = new OffscreenCanvas(video.videoWidth, video.videoHeight)
  surface.getContext('2d')!.drawImage(video, 0, 0)
  const image = await surface.convertToBlob({ type: CONTROL_SETTING_SNAPSHOT_PNG_MIME_TYPE })
  return new Uint8Array(await image.arrayBuffer())
}

/** Saves the preview's current picture to a file that the user chooses. */
export async function saveSnapshot(video: HTMLVideoElement, dialogTitle: string): Promise<void> {
  try {
    const picture = await captureFrame(video)
    const path = await getSaveFilePath(dialogTitle, [CONTROL_SETTING_SNAPSHOT_FILETYPES])
    if (!path) return
    await writeFile(path, picture)
    postNotificationI18n('DETAIL.SNAPSHOT_SAVED_SUCCESS', 'success')
  } catch (error) {
    log.error('[ControlsPanel] Camera snapshot export failed with error:', error)
    postNotificationI18n('DETAIL.SNAPSHOT_SAVED_FAIL', 'error')
  }
}

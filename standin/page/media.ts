const PERMISSIONS = { video: 'camera', audio: 'microphone' } as const

/** Chromium without a window grants every camera and microphone. What the application has answered holds all the same. */
export function guardMedia(): void {
  const { mediaDevices, permissions } = navigator
  const getUserMedia = mediaDevices.getUserMedia.bind(mediaDevices)
  mediaDevices.getUserMedia = async (wanted = {}) => {
    for (const kind of ['video', 'audio'] as const) {
      const { state } = await permissions.query({ name: PERMISSIONS[kind] })
      if (wanted[kind] && state !== 'granted') throw new DOMException('Permission denied', 'NotAllowedError')
    }
    return getUserMedia(wanted)
  }
}

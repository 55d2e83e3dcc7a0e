const PERMISSIONS = { video: 'camera', audio: 'microphone' } as const

const FILM = /([^/]+)\.mjpeg$/

/**
 * Shows the page several cameras. Chromium can simulate only one, which it names after the file that it plays. From
 * "Front + Back.mjpeg" the page gets two cameras.
 */
export function nameCameras(): void {
  const { mediaDevices } = navigator
  const enumerateDevices = mediaDevices.enumerateDevices.bind(mediaDevices)
  const getUserMedia = mediaDevices.getUserMedia.bind(mediaDevices)
  mediaDevices.enumerateDevices = async () =>
    (await enumerateDevices()).flatMap((device) => {
      const names = FILM.exec(device.label)?.[1]?.split(' + ').map(decodeURIComponent)
      return names?.map((label, at) => ({ ...(device.toJSON() as MediaDeviceInfo), label, deviceId: `${device.deviceId}#${at}` })) ?? device
    })
  mediaDevices.getUserMedia = (wanted) =>
    getUserMedia(JSON.parse(JSON.stringify(wanted).replaceAll(/#\d+"/g, '"')) as MediaStreamConstraints)
}

/** Refuses cameras and microphones that the application doesn't allow, as Chromium without a window grants them all. */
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

import { useEffect, useState } from 'react'
import { selectSettingValue } from '#shared/app-settings/selectors'
import { forgetPicture, getPictureAtHand, getPictureSource, isPicture, keepPicture } from '../../devices/images'
import { getPlaceholderImage } from '../../devices/placeholder-image'
import { useAppSelector } from '../../state'

/** How long until a picture that failed to load is tried again. By then the network may be back, or the file written. */
const RETRY_MS = 30_000

interface ProductPictureProps {
  /** The address from the device service, or an empty text. */
  address: string
  alt: string
  className: string
}

/** A device's picture. A drawing is shown until the picture has loaded, and for devices without one. */
export const ProductPicture = (props: ProductPictureProps) => <Picture key={props.address} {...props} />

function Picture({ address, alt, className }: ProductPictureProps) {
  const isDark = useAppSelector((state) => selectSettingValue(state, 'DarkMode') === true)
  const [src, setSrc] = useState(() => (isPicture(address) ? getPictureAtHand(address) : undefined))

  useEffect(() => {
    if (src || !isPicture(address)) return
    const image = new Image()
    let retry: ReturnType<typeof setTimeout> | undefined
    const load = () => {
      const source = getPictureSource(address)
      if (source) image.src = source
      else fail()
    }
    const fail = () => {
      forgetPicture(address)
      retry = setTimeout(load, RETRY_MS)
    }
    image.onerror = fail
    image.onload = () => {
      keepPicture(address, image.src)
      setSrc(image.src)
    }
    load()
    return () => {
      clearTimeout(retry)
      image.onload = image.onerror = null
    }
  }, [address, src])

  return (
    <img src={src ?? getPlaceholderImage(isDark)} alt={alt} draggable={false} className={className} onError={() => setSrc(undefined)} />
  )
}

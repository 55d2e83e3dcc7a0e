import {
  Calendar, Camera, Check, ChevronDown, CircleCheck, CircleEllipsis, CloudUpload, Eye, EyeOff, Grip, Headset, House, Info, LifeBuoy,
  Link, Lock, LogOut, Megaphone, Minus, Moon, Pencil, Plus, RefreshCw, RotateCcw, Search, Settings, TriangleAlert, Unlink, Usb, User, X,
  type LucideIcon, type LucideProps,
} from 'lucide-react'

/** One outline family with strokes of 1.5 px at every size. Without an accessible name an icon is hidden from assistive technology. */
const icon = (Drawing: LucideIcon, size: number) =>
  function Icon(props: LucideProps) {
    return <Drawing size={size} strokeWidth={1.5} absoluteStrokeWidth {...props} />
  }

export const SvgAdd = icon(Plus, 16)
export const SvgApps = icon(Grip, 24)
export const SvgCalendar = icon(Calendar, 24)
export const SvgCameraRetro = icon(Camera, 24)
export const SvgCaretDown = icon(ChevronDown, 16)
export const SvgCheckmark = icon(Check, 12)
export const SvgCircleCheck = icon(CircleCheck, 16)
export const SvgClose = icon(X, 24)
export const SvgDarkMode = icon(Moon, 16)
export const SvgDashboard = icon(House, 24)
export const SvgDevices = icon(Headset, 24)
export const SvgInfoCircle = icon(Info, 16)
export const SvgLinkTmp = icon(Link, 16)
export const SvgLock = icon(Lock, 16)
export const SvgLogout = icon(LogOut, 16)
export const SvgMegaphone = icon(Megaphone, 16)
export const SvgMore = icon(CircleEllipsis, 16)
export const SvgPasswordEye = icon(Eye, 14)
export const SvgPasswordHideEye = icon(EyeOff, 14)
export const SvgPencil = icon(Pencil, 14)
export const SvgRefresh = icon(RefreshCw, 16)
export const SvgResetDevice = icon(RotateCcw, 16)
export const SvgSearch = icon(Search, 16)
export const SvgSettings = icon(Settings, 24)
export const SvgSubtract = icon(Minus, 16)
export const SvgSupport = icon(LifeBuoy, 24)
export const SvgTriangleWarning = icon(TriangleAlert, 16)
export const SvgUnlinkTmp = icon(Unlink, 16)
export const SvgUploadCloud = icon(CloudUpload, 24)
export const SvgUsbCable = icon(Usb, 16)
export const SvgUser = icon(User, 24)

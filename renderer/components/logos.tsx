import type { SVGProps } from 'react'

type LogoProps = SVGProps<SVGSVGElement> & { title?: string }

const named = (title?: string) => (title ? { role: 'img', 'aria-label': title } : { 'aria-hidden': true })

/** The application's word mark, drawn in the text colour with one stroke of the accent. */
export function SvgQuorra({ title, ...props }: LogoProps) {
  return (
    <svg
      viewBox="0 0 80 16"
      width="80"
      height="16"
      fill="none"
      stroke="currentColor"
      strokeWidth="2.2"
      strokeLinecap="round"
      strokeLinejoin="round"
      {...named(title)}
      {...props}
    >
      <circle cx="8" cy="8" r="6.4" />
      <path d="M20.2 5.9v4.5a3.9 3.9 0 0 0 7.8 0V5.9M28 10v4.4" />
      <circle cx="37.6" cy="10.1" r="4.3" />
      <path d="M47.4 14.4V5.9M47.4 9.9a4 4 0 0 1 4-4" />
      <path d="M56.6 14.4V5.9M56.6 9.9a4 4 0 0 1 4-4" />
      <circle cx="69.3" cy="10.1" r="4.3" />
      <path d="M73.6 5.9v8.5" />
      <path d="M10.2 10.2 14 14" stroke="var(--accent)" strokeWidth="2.6" />
    </svg>
  )
}

function DalvoLogo({ title, ...props }: LogoProps) {
  return (
    <svg viewBox="0 0 26 34" width="26" height="34" {...named(title)} {...props}>
      <path d="M3 0h4v34H3a3 3 0 0 1-3-3V3a3 3 0 0 1 3-3Z" />
      <path d="M11 0a15 17 0 0 1 0 34v-7.6a9.4 9.4 0 0 0 0-18.8Z" />
    </svg>
  )
}

/** The maker's mark in dark ink, for light surfaces. */
export const SvgDalvoLogoBlack = (props: LogoProps) => <DalvoLogo fill="#090909" {...props} />
/** The maker's mark in light ink, for dark surfaces. */
export const SvgDalvoLogoWhite = (props: LogoProps) => <DalvoLogo fill="#FEFEFE" {...props} />

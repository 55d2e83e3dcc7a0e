import type { ReactNode } from 'react'
import { Clip } from '../../components/Illustration/Clip'
import type { Scene } from '../../components/Illustration/Illustration'

const VIEW_BOX = '0 0 320 220'
const backdrop = <circle cx="160" cy="108" r="98" fill="var(--backdrop)" />

/** Head and shoulders from the front. The middle of the face is at 0,0. */
const person = (
  <>
    <path d="M0 20v15" stroke="var(--mid)" strokeWidth="18" />
    <path d="M-9 23c6 5 12 5 18 0v5c-6 5-12 5-18 0Z" fill="var(--ink)" opacity=".3" />
    <path d="M-48 88c0-36 16-50 48-50s48 14 48 50Z" fill="var(--accent)" />
    <circle r="25" fill="var(--mid)" />
    <path d="M-26 4c-4-40 56-40 52 0-6-3-10-9-12-15-10 7-26 9-34 8-2 3-4 5-6 7Z" fill="var(--ink)" />
  </>
)

export const headsetScene: Scene = {
  viewBox: VIEW_BOX,
  shapes: (
    <>
      {backdrop}
      <Clip to={<path d="M0 0h320v108h-62a98 98 0 0 1-196 0H0Z" />}>
        <g transform="translate(160 92) scale(1.75)">
          {person}
          <path d="M-28 2v-3a28 29 0 0 1 56 0v3" stroke="var(--ink)" strokeWidth="5" />
          <path d="M-28 14c2 10 9 13 18 12" stroke="var(--ink)" strokeWidth="2.5" />
          <circle cx="-9" cy="25.5" r="3" fill="var(--ink)" />
          <rect x="-35" y="-9" width="12" height="25" rx="6" fill="var(--accent-deep)" />
          <rect x="23" y="-9" width="12" height="25" rx="6" fill="var(--accent-deep)" />
        </g>
      </Clip>
    </>
  ),
}

/** A monitor that shows the picture of the webcam on it. */
const screen = (picture: ReactNode) => (
  <>
    {backdrop}
    <path d="M146 158h28l4 34h-36Z" fill="var(--mid)" />
    <rect x="118" y="190" width="84" height="9" rx="4.5" fill="var(--ink)" />
    <rect x="68" y="38" width="184" height="124" rx="11" fill="var(--ink)" />
    <Clip to={<rect x="76" y="46" width="168" height="108" rx="5" />}>
      <rect x="76" y="46" width="168" height="108" fill="var(--panel)" />
      {picture}
    </Clip>
  </>
)

const webcam = (colour: string) => (
  <>
    <rect x="132" y="20" width="56" height="18" rx="9" fill={`var(--${colour})`} />
    <circle cx="160" cy="29" r="5.5" fill="var(--bright)" />
    <circle cx="160" cy="29" r="2.5" fill="var(--ink)" />
  </>
)

export const cameraScenes = {
  centering: {
    viewBox: VIEW_BOX,
    shapes: (
      <>
        {screen(
          <>
            <g transform="translate(160 94)">{person}</g>
            <path d="M108 74v-12h12M200 62h12v12M212 128v12h-12M120 140h-12v-12" stroke="var(--accent)" strokeWidth="4" />
          </>,
        )}
        {webcam('mid')}
      </>
    ),
  },
  mounting: {
    viewBox: VIEW_BOX,
    shapes: (
      <>
        {screen(
          <>
            <g transform="translate(160 90)">{person}</g>
            <path d="M84 84h34M202 84h34" stroke="var(--accent)" strokeWidth="3" strokeDasharray="1 7" />
          </>,
        )}
        {webcam('accent')}
        <path d="M112 20v14m-5-5 5 5 5-5M208 20v14m-5-5 5 5 5-5" stroke="var(--accent)" strokeWidth="3" />
      </>
    ),
  },
  lighting: {
    viewBox: VIEW_BOX,
    shapes: (
      <>
        {backdrop}
        <path d="M124 52 62 176h196L196 52Z" fill="var(--accent)" opacity=".14" />
        <path d="M160 6v22" stroke="var(--ink)" strokeWidth="4" />
        <path d="M118 54a42 30 0 0 1 84 0Z" fill="var(--accent)" />
        <path d="M148 54a12 8 0 0 0 24 0Z" fill="var(--bright)" />
        <g transform="translate(160 106) scale(.95)">{person}</g>
        <rect x="114" y="142" width="92" height="46" rx="6" fill="var(--ink)" />
        <circle cx="160" cy="165" r="5" fill="var(--mid)" />
        <rect x="36" y="186" width="248" height="9" rx="4.5" fill="var(--mid)" />
      </>
    ),
  },
  background: {
    viewBox: VIEW_BOX,
    shapes: (
      <>
        {screen(
          <>
            <rect x="214" y="56" width="50" height="62" rx="4" fill="var(--scene-deep)" />
            <path d="M214 87h40" stroke="var(--panel)" strokeWidth="4" />
            <path d="M98 122c-1-16-8-23-18-25 0 15 6 24 18 25ZM98 122c0-20 6-30 18-36 4 17-2 32-18 36Z" fill="var(--accent-deep)" />
            <path d="M86 122h24l-4 32H90Z" fill="var(--mid)" />
            <g transform="translate(164 94)">{person}</g>
          </>,
        )}
        {webcam('mid')}
      </>
    ),
  },
} satisfies Record<string, Scene>

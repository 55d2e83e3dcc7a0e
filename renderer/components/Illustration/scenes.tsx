import type { ReactNode } from 'react'
import { Clip } from './Clip'
import { deviceScenes } from './device-scenes'

/** Each scene's view box and shapes, coloured by the properties of Illustration.module.css. */
export const scenes = {
  ...deviceScenes,
  surfer: {
    viewBox: '0 0 360 260',
    shapes: (
      <>
        <Clip to={<circle cx="176" cy="128" r="120" />}>
          <rect width="360" height="260" fill="var(--scene)" />
          <path d="M40 226c26-14 44-14 70 0s44 14 70 0 44-14 70 0 30 13 60 0v60H40Z" fill="var(--scene-deep)" />
        </Clip>
        <circle cx="286" cy="52" r="19" fill="var(--scene-deep)" />
        <path d="M268 61c-12 6-18 10-16 14 3 7 20 2 38-6s32-18 29-25c-2-4-9-3-19 0" stroke="var(--accent)" strokeWidth="3" />
        <g fill="var(--accent)">
          <circle cx="58" cy="50" r="3" />
          <circle cx="104" cy="14" r="2" />
          <circle cx="326" cy="126" r="2.5" />
          <circle cx="34" cy="132" r="2" />
        </g>
        <path d="M164 186c-4 16-12 24-26 32" stroke="var(--mid)" strokeWidth="21" />
        <path d="M134 222l-12-8" stroke="var(--ink)" strokeWidth="18" />
        <rect x="136" y="112" width="34" height="62" rx="12" fill="var(--mid)" />
        <path d="M190 184c10 14 12 26 12 42" stroke="var(--bright)" strokeWidth="23" />
        <path d="M203 232h12" stroke="var(--ink)" strokeWidth="18" />
        <rect x="150" y="108" width="62" height="88" rx="27" fill="var(--bright)" />
        <path d="M150 156v13a27 27 0 0 0 54 8 60 60 0 0 1-54-21Z" fill="var(--shade)" />
        <g transform="rotate(-12 186 164)">
          <path d="M66 164c30-22 78-25 122-25 50 0 94 8 128 25-34 17-78 25-128 25-44 0-92-3-122-25Z" fill="var(--accent)" />
          <path d="M66 164c30 22 78 25 122 25 50 0 94-8 128-25Z" fill="var(--accent-deep)" opacity=".35" />
          <path d="M74 164h232" stroke="var(--bright)" strokeWidth="3.5" />
        </g>
        <path d="M176 130c-8 16-8 32 4 48" stroke="var(--bright)" strokeWidth="20" />
        <path d="M181 180l9 4" stroke="var(--ink)" strokeWidth="16" />
        <circle cx="186" cy="78" r="40" fill="var(--bright)" />
        <path d="M148 90a40 40 0 0 0 62 20 46 46 0 0 1-62-20Z" fill="var(--shade)" />
        <rect x="170" y="54" width="54" height="46" rx="22" fill="var(--ink)" />
        <path d="M180 74a14 14 0 0 1 14-12" stroke="var(--bright)" strokeWidth="4" opacity=".8" />
        <circle cx="148" cy="82" r="8" fill="var(--accent)" />
      </>
    ),
  },
  connectivity: {
    viewBox: '0 0 320 220',
    shapes: (
      <>
        <circle cx="160" cy="104" r="98" fill="var(--backdrop)" />
        <path d="M28 192h264" stroke="var(--scene-deep)" strokeWidth="8" />
        <rect x="88" y="52" width="144" height="96" rx="10" fill="var(--ink)" />
        <rect x="95" y="59" width="130" height="82" rx="5" fill="var(--panel)" />
        <path d="M146 148h28l4 36h-36Z" fill="var(--mid)" />
        <rect x="124" y="182" width="72" height="8" rx="4" fill="var(--ink)" />
        <g>
          <rect x="105" y="69" width="110" height="18" rx="5" fill="var(--scene)" />
          <circle cx="115" cy="78" r="4" fill="var(--accent)" />
          <path d="M126 78h40" stroke="var(--mid)" strokeWidth="4" />
          <path d="M200 78h5" stroke="var(--accent)" strokeWidth="5" />
          <rect x="105" y="92" width="110" height="18" rx="5" fill="var(--scene)" />
          <circle cx="115" cy="101" r="4" fill="var(--accent)" />
          <path d="M126 101h28" stroke="var(--mid)" strokeWidth="4" />
          <path d="M200 101h5" stroke="var(--accent)" strokeWidth="5" />
          <rect x="105" y="115" width="110" height="18" rx="5" fill="var(--scene)" />
          <circle cx="115" cy="124" r="4" fill="var(--accent)" />
          <path d="M126 124h48" stroke="var(--mid)" strokeWidth="4" />
          <path d="M200 124h5" stroke="var(--accent)" strokeWidth="5" />
        </g>
        <rect x="126" y="36" width="68" height="16" rx="8" fill="var(--ink)" />
        <circle cx="160" cy="44" r="5" fill="var(--mid)" />
        <circle cx="160" cy="44" r="2.2" fill="var(--accent)" />
        <path d="M246 160v-10a25 25 0 0 1 50 0v10" stroke="var(--ink)" strokeWidth="7" />
        <rect x="238" y="154" width="16" height="30" rx="8" fill="var(--accent)" />
        <rect x="288" y="154" width="16" height="30" rx="8" fill="var(--accent)" />
        <path d="M246 184c2 8 10 9 20 8" stroke="var(--ink)" strokeWidth="4" />
        <path d="M22 188a34 22 0 0 1 68 0Z" fill="var(--ink)" />
        <path d="M34 180a24 13 0 0 1 44 0" stroke="var(--accent)" strokeWidth="4" />
      </>
    ),
  },
  bestPractices: {
    viewBox: '0 0 320 220',
    shapes: (
      <>
        <circle cx="160" cy="104" r="98" fill="var(--backdrop)" />
        <path d="M66 132 88 84 60 48" stroke="var(--ink)" strokeWidth="6" />
        <path d="M40 62a24 24 0 0 1 36-30Z" fill="var(--accent)" />
        <path d="M44 64 26 132h66L74 38Z" fill="var(--accent)" opacity=".12" />
        <rect x="50" y="126" width="32" height="8" rx="4" fill="var(--ink)" />
        <rect x="112" y="44" width="106" height="68" rx="8" fill="var(--ink)" />
        <rect x="118" y="50" width="94" height="56" rx="4" fill="var(--panel)" />
        <circle cx="165" cy="72" r="9" fill="var(--mid)" />
        <path d="M147 102a18 16 0 0 1 36 0Z" fill="var(--accent)" />
        <path d="M159 112h12v16h-12Z" fill="var(--mid)" />
        <rect x="144" y="126" width="42" height="8" rx="4" fill="var(--ink)" />
        <path d="M254 108c-2-16-12-24-24-26 0 16 8 26 24 26ZM254 108c0-20 8-32 22-38 4 18-4 34-22 38Z" fill="var(--accent)" />
        <path d="M242 108h26l-4 26h-18Z" fill="var(--bright)" />
        <path d="M256 108h12l-4 26h-9Z" fill="var(--shade)" />
        <rect x="22" y="134" width="276" height="10" rx="5" fill="var(--mid)" />
        <path d="M44 144v50M276 144v50" stroke="var(--mid)" strokeWidth="8" />
        <rect x="130" y="120" width="70" height="52" rx="14" fill="var(--accent-deep)" />
        <rect x="122" y="164" width="86" height="14" rx="7" fill="var(--ink)" />
        <path d="M165 178v14M140 198c4-6 14-8 25-8s21 2 25 8" stroke="var(--ink)" strokeWidth="6" />
      </>
    ),
  },
  wellbeing: {
    viewBox: '0 0 320 220',
    shapes: (
      <>
        <circle cx="160" cy="104" r="98" fill="var(--backdrop)" />
        <rect x="104" y="22" width="112" height="122" rx="56" fill="var(--panel)" />
        <Clip to={<rect x="104" y="22" width="112" height="122" rx="56" />}>
          <circle cx="180" cy="72" r="16" fill="var(--accent)" />
          <path d="M96 126c18-26 34-26 52-8s34 10 76-12v44H96Z" fill="var(--scene-deep)" />
        </Clip>
        <rect x="30" y="182" width="260" height="10" rx="5" fill="var(--mid)" />
        <path d="M186 118h46l-6 64h-34Z" fill="var(--bright)" opacity=".75" />
        <path d="M189 142c8-5 14 4 22 1s10-4 18-2l-4 41h-32Z" fill="var(--accent)" />
        <path d="M186 118h46" stroke="var(--bright)" strokeWidth="3" />
        <path
          d="M92 134c-4-30-20-42-40-46 0 28 14 44 40 46ZM92 134c-2-38 10-60 34-72 8 34-4 62-34 72ZM92 134c14-20 30-26 46-24-6 20-22 28-46 24Z"
          fill="var(--accent-deep)"
        />
        <path d="M68 134h48l-7 48H75Z" fill="var(--bright)" />
        <path d="M94 134h22l-7 48H92Z" fill="var(--shade)" />
        <rect x="128" y="160" width="48" height="22" rx="11" fill="var(--ink)" />
        <circle cx="165" cy="171" r="6" stroke="var(--mid)" strokeWidth="3" />
      </>
    ),
  },
  calm: {
    viewBox: '0 0 160 110',
    shapes: (
      <>
        <Clip to={<circle cx="80" cy="54" r="50" />}>
          <rect width="160" height="110" fill="var(--scene)" />
          <circle cx="100" cy="46" r="14" fill="var(--scene-deep)" />
          <path d="M20 76c12-7 20-7 32 0s20 7 32 0 20-7 32 0 16 6 28 0v40H20Z" fill="var(--scene-deep)" />
        </Clip>
        <g transform="rotate(9 70 60)">
          <path d="M70 10c11 12 13 30 13 44s-2 30-6 42H63c-4-12-6-28-6-42s2-32 13-44Z" fill="var(--accent)" />
          <path d="M70 16v78" stroke="var(--bright)" strokeWidth="2.5" />
        </g>
        <path d="M34 98c8-9 22-12 38-12 20 0 38 3 50 12Z" fill="var(--mid)" />
      </>
    ),
  },
  disconnected: {
    viewBox: '0 0 160 110',
    shapes: (
      <>
        <circle cx="80" cy="54" r="50" fill="var(--backdrop)" />
        <path d="M8 66c18 14 26-10 42-6" stroke="var(--mid)" strokeWidth="6" />
        <rect x="42" y="44" width="28" height="30" rx="8" fill="var(--ink)" />
        <path d="M70 52h9M70 66h9" stroke="var(--mid)" strokeWidth="5" />
        <path d="M152 46c-16-14-24 10-38 8" stroke="var(--mid)" strokeWidth="6" />
        <path d="M94 38h16a8 8 0 0 1 8 8v16a8 8 0 0 1-8 8H94Z" fill="var(--accent)" />
        <path d="M82 34l-3-10M90 30l4-9M82 82l-3 10" stroke="var(--accent)" strokeWidth="4" />
      </>
    ),
  },
  rocket: {
    viewBox: '0 0 160 110',
    shapes: (
      <>
        <circle cx="80" cy="54" r="50" fill="var(--backdrop)" />
        <g fill="var(--accent)">
          <circle cx="30" cy="26" r="2" />
          <circle cx="132" cy="36" r="2.5" />
          <circle cx="46" cy="66" r="1.5" />
        </g>
        <g transform="rotate(24 82 52)">
          <path d="M72 82c2 10 6 16 10 20 4-4 8-10 10-20Z" fill="var(--accent-deep)" opacity=".55" />
          <path d="M67 56c-9 5-12 12-12 22l14-4ZM97 56c9 5 12 12 12 22l-14-4Z" fill="var(--accent)" />
          <path d="M82 8c14 12 18 28 18 42 0 12-3 22-7 32H71c-4-10-7-20-7-32 0-14 4-30 18-42Z" fill="var(--bright)" />
          <path d="M82 8c14 12 18 28 18 42 0 12-3 22-7 32H82Z" fill="var(--shade)" />
          <path d="M82 8c7 6 11.5 13 14.5 20h-29C70.5 21 75 14 82 8Z" fill="var(--accent)" />
          <circle cx="82" cy="46" r="8" fill="var(--ink)" />
        </g>
        <path d="M26 98c2-8 10-12 18-10 4-8 18-8 22 0 6-4 14-2 16 4h22c8-4 16 0 18 6Z" fill="var(--scene-deep)" />
      </>
    ),
  },
} satisfies Record<string, { viewBox: string; shapes: ReactNode }>

import type { ReactNode } from 'react'
import { Clip } from './Clip'

/** Drawings for the pages about devices, such as for an empty list. */
export const deviceScenes = {
  satellite: {
    viewBox: '0 0 320 220',
    shapes: (
      <>
        <circle cx="160" cy="108" r="98" fill="var(--backdrop)" />
        <Clip to={<circle cx="160" cy="108" r="98" />}>
          <circle cx="160" cy="292" r="128" fill="var(--scene-deep)" />
          <path d="M112 186c14-8 26 4 40-2s18-12 32-8 10 14 26 12l10 40H96Z" fill="var(--accent)" opacity=".35" />
        </Clip>
        <g fill="var(--accent)">
          <circle cx="92" cy="62" r="2.5" />
          <circle cx="226" cy="140" r="2" />
          <circle cx="118" cy="134" r="1.5" />
          <circle cx="250" cy="58" r="3" />
          <circle cx="50" cy="118" r="2" />
        </g>
        <g transform="rotate(-24 160 92)">
          <path d="M58 92h204" stroke="var(--mid)" strokeWidth="5" />
          <rect x="54" y="70" width="72" height="44" rx="5" fill="var(--accent)" />
          <rect x="194" y="70" width="72" height="44" rx="5" fill="var(--accent)" />
          <path d="M78 70v44M102 70v44M54 92h72M218 70v44M242 70v44M194 92h72" stroke="var(--accent-deep)" strokeWidth="2.5" />
          <rect x="138" y="62" width="44" height="60" rx="9" fill="var(--bright)" />
          <path d="M138 100h44v13a9 9 0 0 1-9 9h-26a9 9 0 0 1-9-9Z" fill="var(--shade)" />
          <rect x="148" y="74" width="24" height="13" rx="4" fill="var(--ink)" />
          <path d="M160 122v10" stroke="var(--mid)" strokeWidth="5" />
          <path d="M138 132h44a22 20 0 0 1-44 0Z" fill="var(--ink)" />
          <path d="M160 152v8" stroke="var(--mid)" strokeWidth="4" />
          <circle cx="160" cy="163" r="4" fill="var(--accent)" />
        </g>
        <path d="M206 158a22 22 0 0 1-16 18M216 164a34 34 0 0 1-24 26" stroke="var(--accent)" strokeWidth="4" opacity=".7" />
      </>
    ),
  },
  emptyShelf: {
    viewBox: '0 0 320 220',
    shapes: (
      <>
        <circle cx="160" cy="108" r="98" fill="var(--backdrop)" />
        <rect x="78" y="70" width="164" height="10" rx="5" fill="var(--mid)" />
        <rect x="60" y="146" width="200" height="10" rx="5" fill="var(--mid)" />
        <path d="M92 80v12M228 80v12M76 156v12M244 156v12" stroke="var(--ink)" strokeWidth="6" />
        <path d="M118 146v-24a22 22 0 0 1 44 0v24" stroke="var(--accent)" strokeWidth="4" strokeDasharray="1 9" />
        <rect x="184" y="112" width="48" height="32" rx="7" stroke="var(--accent)" strokeWidth="4" strokeDasharray="1 9" />
        <path d="M140 44h34l-5 26h-24Z" fill="var(--bright)" />
        <path d="M158 44h16l-5 26h-11Z" fill="var(--shade)" />
        <path d="M157 44c-2-16-12-22-24-24 0 14 8 24 24 24ZM157 44c0-18 8-28 20-32 4 16-4 30-20 32Z" fill="var(--accent-deep)" />
        <rect x="196" y="50" width="12" height="20" rx="2" fill="var(--accent)" />
        <rect x="209" y="44" width="10" height="26" rx="2" fill="var(--ink)" />
      </>
    ),
  },
  meetingRoom: {
    viewBox: '0 0 240 170',
    shapes: (
      <>
        <ellipse cx="120" cy="86" rx="108" ry="76" fill="var(--backdrop)" />
        <rect x="62" y="30" width="116" height="64" rx="7" fill="var(--ink)" />
        <rect x="68" y="36" width="104" height="52" rx="3" fill="var(--panel)" />
        <circle cx="96" cy="58" r="7" fill="var(--mid)" />
        <path d="M82 82a14 13 0 0 1 28 0Z" fill="var(--accent)" />
        <circle cx="144" cy="58" r="7" fill="var(--mid)" />
        <path d="M130 82a14 13 0 0 1 28 0Z" fill="var(--accent-deep)" />
        <rect x="92" y="98" width="56" height="7" rx="3.5" fill="var(--mid)" />
        <circle cx="120" cy="101.5" r="2" fill="var(--accent)" />
        <path d="M36 116c0-8 5-13 11-13s11 5 11 13v20H36ZM182 116c0-8 5-13 11-13s11 5 11 13v20h-22Z" fill="var(--ink)" />
        <path d="M70 118h100l20 22H50Z" fill="var(--mid)" />
        <rect x="46" y="139" width="148" height="8" rx="4" fill="var(--ink)" />
        <ellipse cx="120" cy="128" rx="11" ry="5" fill="var(--ink)" />
        <circle cx="120" cy="127" r="2" fill="var(--accent)" />
      </>
    ),
  },
  reader: {
    viewBox: '0 0 240 170',
    shapes: (
      <>
        <ellipse cx="120" cy="86" rx="108" ry="76" fill="var(--backdrop)" />
        <path d="M62 158c0-38 26-56 58-56s58 18 58 56Z" fill="var(--accent)" />
        <path d="M110 86h20v20a10 10 0 0 1-20 0Z" fill="var(--shade)" />
        <circle cx="120" cy="66" r="27" fill="var(--bright)" />
        <path d="M92 66c0-22 12-34 30-34 16 0 27 11 27 30-12 1-24-3-31-11-5 8-14 14-26 15Z" fill="var(--ink)" />
        <path d="M90 70V62a30 30 0 0 1 60 0v8" stroke="var(--mid)" strokeWidth="5" />
        <rect x="84" y="62" width="12" height="22" rx="6" fill="var(--ink)" />
        <rect x="144" y="62" width="12" height="22" rx="6" fill="var(--ink)" />
        <path d="M120 128c-12-8-26-9-40-6v34c14-3 28-2 40 6 12-8 26-9 40-6v-34c-14-3-28-2-40 6Z" fill="var(--panel)" />
        <path
          d="M120 128v34M90 132c7-1 14 0 20 2M90 142c7-1 14 0 20 2M150 132c-7-1-14 0-20 2M150 142c-7-1-14 0-20 2"
          stroke="var(--mid)"
          strokeWidth="3"
        />
      </>
    ),
  },
  astronaut: {
    viewBox: '0 0 240 170',
    shapes: (
      <>
        <ellipse cx="120" cy="86" rx="108" ry="76" fill="var(--backdrop)" />
        <g fill="var(--accent)">
          <circle cx="46" cy="56" r="2.5" />
          <circle cx="196" cy="44" r="2" />
          <circle cx="160" cy="28" r="1.5" />
        </g>
        <rect x="52" y="92" width="44" height="44" rx="10" fill="var(--mid)" />
        <rect x="58" y="88" width="46" height="62" rx="20" fill="var(--bright)" />
        <path d="M58 122v8a20 20 0 0 0 46 0v-4a50 50 0 0 1-46-4Z" fill="var(--shade)" />
        <path d="M98 112c10 2 18 6 28 4" stroke="var(--bright)" strokeWidth="14" />
        <circle cx="82" cy="68" r="29" fill="var(--bright)" />
        <path d="M56 78a29 29 0 0 0 46 12 34 34 0 0 1-46-12Z" fill="var(--shade)" />
        <rect x="70" y="52" width="40" height="33" rx="16" fill="var(--ink)" />
        <path d="M78 66a10 10 0 0 1 10-8" stroke="var(--bright)" strokeWidth="3" opacity=".8" />
        <rect x="126" y="74" width="74" height="50" rx="6" fill="var(--ink)" />
        <rect x="131" y="79" width="64" height="40" rx="3" fill="var(--panel)" />
        <path d="M151 100l8 8 16-18" stroke="var(--accent)" strokeWidth="6" />
        <path d="M156 124h14l3 18h-20Z" fill="var(--mid)" />
        <rect x="142" y="141" width="42" height="6" rx="3" fill="var(--ink)" />
        <path d="M40 150h160" stroke="var(--scene-deep)" strokeWidth="6" />
      </>
    ),
  },
  cameraOnLaptop: {
    viewBox: '0 0 236 150',
    shapes: (
      <>
        <ellipse cx="118" cy="138" rx="112" ry="8" fill="var(--scene-deep)" />
        <rect x="10" y="40" width="42" height="98" rx="7" fill="var(--mid)" />
        <rect x="184" y="40" width="42" height="98" rx="7" fill="var(--mid)" />
        <g fill="var(--ink)">
          <circle cx="31" cy="57" r="8" />
          <circle cx="31" cy="86" r="14" />
          <circle cx="205" cy="57" r="8" />
          <circle cx="205" cy="86" r="14" />
        </g>
        <g fill="var(--accent)">
          <circle cx="31" cy="57" r="3" />
          <circle cx="31" cy="86" r="6" />
          <circle cx="205" cy="57" r="3" />
          <circle cx="205" cy="86" r="6" />
        </g>
        <path d="M22 109v18M31 109v18M40 109v18M194 113h22M194 123h22" stroke="var(--ink)" strokeWidth="2" />
        <path d="M22 114v0M31 121v0M40 117v0M201 113h0M209 123h0" stroke="var(--bright)" strokeWidth="5" />
        <rect x="66" y="34" width="104" height="76" rx="6" fill="var(--ink)" />
        <rect x="71" y="39" width="94" height="64" rx="3" fill="var(--panel)" />
        <circle cx="118" cy="67" r="10" fill="var(--mid)" />
        <path d="M96 103a22 20 0 0 1 44 0Z" fill="var(--accent)" />
        <path d="M68 110h100l12 26a2 2 0 0 1-2 3H58a2 2 0 0 1-2-3Z" fill="var(--shade)" />
        <path
          d="M73 115h90M71 120h94M69 125h98M67 130h102"
          stroke="var(--mid)"
          strokeWidth="3"
          strokeDasharray="4 4.5"
          strokeLinecap="butt"
        />
        <rect x="102" y="16" width="32" height="23" rx="9" fill="var(--mid)" />
        <circle cx="118" cy="29" r="6.5" fill="var(--ink)" />
        <circle cx="118" cy="29" r="3" fill="var(--accent)" />
        <circle cx="118" cy="19.5" r="1.4" fill="var(--accent)" />
      </>
    ),
  },
} satisfies Record<string, { viewBox: string; shapes: ReactNode }>

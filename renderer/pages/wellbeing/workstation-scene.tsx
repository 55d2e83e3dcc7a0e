import type { Scene } from '../../components/Illustration/Illustration'

type Part = 'desk' | 'keyboard' | 'chair' | 'feet' | 'monitor'

/** Arrows and lines that illustrate the advice on each part of the desk. */
const MARKS: Record<Part, string> = {
  desk: 'M196 156h72m-66-6-6 6 6 6m60-12 6 6-6 6',
  keyboard: 'M142 90h58',
  chair: 'M74 78v54m-6-48 6-6 6 6m-12 42 6 6 6-6',
  feet: 'M206 168v22m-6-6 6 6 6-6',
  monitor: 'M144 48h74m-68-6-6 6 6 6m62-12 6 6-6 6',
}

/** A person at a desk, seen from the side. Only the given part is coloured. */
export function workstation(part: Part): Scene {
  const tint = (own: Part, colour: string) => (own === part ? 'var(--accent)' : `var(--${colour})`)
  return {
    viewBox: '0 0 320 220',
    shapes: (
      <>
        <circle cx="160" cy="108" r="98" fill="var(--backdrop)" />
        <path d="M40 201h240" stroke="var(--scene-deep)" strokeWidth="6" />

        <g stroke={tint('chair', 'mid')}>
          <path d="M90 76c-4 20-2 40 4 62" strokeWidth="11" />
          <path d="M96 148h48" strokeWidth="11" />
          <path d="M120 152v34M98 195c4-7 12-9 22-9s18 2 22 9" strokeWidth="6" />
        </g>

        <path d="M116 132h52v50" stroke="var(--ink)" strokeWidth="17" />
        <path d="M168 191h14" stroke={tint('feet', 'mid')} strokeWidth="13" />
        <path d="M115 90v40" stroke="var(--bright)" strokeWidth="32" />
        <path d="M104 76v54" stroke="var(--shade)" strokeWidth="10" />
        <path d="M117 74v-10" stroke="var(--mid)" strokeWidth="11" />
        <circle cx="120" cy="48" r="18" fill="var(--mid)" />
        <path d="M133 34c-12-11-34-5-34 14 0 8 4 13 9 16 6-6 4-14 8-19 6-2 13-4 17-11Z" fill="var(--ink)" />

        <g fill={tint('desk', 'mid')}>
          <rect x="152" y="113" width="136" height="8" rx="4" />
          <rect x="272" y="118" width="8" height="82" rx="4" />
        </g>
        <rect x="166" y="107" width="40" height="6" rx="3" fill={tint('keyboard', 'ink')} />
        <path d="M117 84l7 22h44" stroke="var(--shade)" strokeWidth="11" />
        <path d="M166 105h8" stroke="var(--mid)" strokeWidth="9" />

        <path d="M248 110l-10-32" stroke="var(--mid)" strokeWidth="6" />
        <rect x="230" y="107" width="36" height="6" rx="3" fill="var(--mid)" />
        <rect x="226" y="42" width="11" height="60" rx="5" fill={tint('monitor', 'ink')} />

        <path d={MARKS[part]} stroke="var(--accent)" strokeWidth="3" />
      </>
    ),
  }
}

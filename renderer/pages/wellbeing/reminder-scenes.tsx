import { Clip } from '../../components/Illustration/Clip'
import type { Scene } from '../../components/Illustration/Illustration'

export const reminderScenes = {
  hydration: {
    viewBox: '0 0 160 120',
    shapes: (
      <>
        <circle cx="80" cy="58" r="52" fill="var(--backdrop)" />
        <path d="M54 34h46l-6 70H60Z" fill="var(--bright)" opacity=".8" />
        <path d="M57 56c8-6 14 4 22 1s12-5 19-2l-4 49H61Z" fill="var(--accent)" />
        <path d="M77 57c9-3 14-5 21-2l-4 49H80Z" fill="var(--accent-deep)" opacity=".4" />
        <path d="M54 34h46" stroke="var(--bright)" strokeWidth="3" />
        <path d="M66 42l2 22" stroke="var(--bright)" strokeWidth="3" opacity=".8" />
        <path d="M122 48c7 10 10 15 10 20a10 10 0 0 1-20 0c0-5 3-10 10-20Z" fill="var(--accent)" />
        <path d="M117 69a5 5 0 0 0 5 5" stroke="var(--bright)" strokeWidth="2" />
        <path d="M32 62c4 6 6 9 6 12a6 6 0 0 1-12 0c0-3 2-6 6-12Z" fill="var(--scene-deep)" />
        <rect x="28" y="104" width="104" height="7" rx="3.5" fill="var(--mid)" />
      </>
    ),
  },
  movement: {
    viewBox: '0 0 160 120',
    shapes: (
      <>
        <Clip to={<circle cx="80" cy="58" r="52" />}>
          <rect width="160" height="120" fill="var(--scene)" />
          <circle cx="102" cy="36" r="12" fill="var(--accent)" />
          <path d="M14 82 52 38l24 26 16-14 50 40v30H14Z" fill="var(--scene-deep)" />
          <path d="M52 38 41 51l8 4 5-5 8 3-10-15Z" fill="var(--bright)" />
          <path d="M20 92c24-14 46-12 66-4s34 6 56-4v36H20Z" fill="var(--accent-deep)" opacity=".45" />
        </Clip>
        <path d="M42 78c-8-12-14-14-20-12M118 78c8-12 14-14 20-12" stroke="var(--ink)" strokeWidth="5" />
        <rect x="40" y="70" width="34" height="28" rx="13" fill="var(--panel)" opacity=".7" stroke="var(--ink)" strokeWidth="5" />
        <rect x="86" y="70" width="34" height="28" rx="13" fill="var(--panel)" opacity=".7" stroke="var(--ink)" strokeWidth="5" />
        <path d="M74 80c3-4 9-4 12 0" stroke="var(--ink)" strokeWidth="5" />
        <path d="M49 86l8-8M95 86l8-8" stroke="var(--bright)" strokeWidth="3" />
      </>
    ),
  },
} satisfies Record<string, Scene>

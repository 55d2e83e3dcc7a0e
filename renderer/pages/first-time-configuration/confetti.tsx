/** The drawing around the picture of a device that has been set up. */
export const confetti = {
  viewBox: '0 0 480 210',
  shapes: (
    <>
      <g fill="var(--accent)">
        <rect x="58" y="34" width="12" height="6" rx="2" transform="rotate(-32 64 37)" />
        <rect x="404" y="22" width="12" height="6" rx="2" transform="rotate(24 410 25)" />
        <rect x="30" y="128" width="12" height="6" rx="2" transform="rotate(58 36 131)" />
        <circle cx="148" cy="18" r="4" />
        <circle cx="446" cy="138" r="4" />
      </g>
      <g fill="var(--scene-deep)">
        <rect x="100" y="60" width="10" height="10" rx="2" transform="rotate(18 105 65)" />
        <rect x="350" y="52" width="10" height="10" rx="2" transform="rotate(-24 355 57)" />
        <circle cx="22" cy="80" r="5" />
        <circle cx="292" cy="14" r="5" />
      </g>
      <g stroke="var(--mid)" strokeWidth="4">
        <path d="M208 26c6-6 10 4 16-2" />
        <path d="M444 72c2 8-8 8-6 16" />
        <path d="M62 172c8 0 6-8 14-8" />
        <path d="M404 176c-6-4 0-10-6-14" />
      </g>
    </>
  ),
}

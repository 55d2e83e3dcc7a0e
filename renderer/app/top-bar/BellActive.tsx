/** The bell with a dot, shown when there are notifications. */
export function BellActive() {
  return (
    <svg width="20" height="20" viewBox="0 0 24 24" fill="none" strokeLinecap="round" strokeLinejoin="round" aria-hidden>
      <g stroke="var(--text-color-headings)" strokeWidth="1.8">
        <path d="M10.268 21a2 2 0 0 0 3.464 0" />
        <path d="M11.68 2.01A6 6 0 0 0 6 8c0 4.499-1.411 5.956-2.738 7.326A1 1 0 0 0 4 17h16a1 1 0 0 0 .74-1.673c-.824-.85-1.678-1.731-2.21-3.348" />
      </g>
      <circle cx="18" cy="5.5" r="4" fill="var(--accent)" />
    </svg>
  )
}

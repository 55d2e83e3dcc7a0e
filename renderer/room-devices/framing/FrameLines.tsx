import { type Edges, type Frame, GRID, spanOf } from './frames'
import type { Span } from './geometry'
import styles from './framing.module.css'

interface OutlineProps {
  frame: Frame
  x: Span
  y: Span
  /** Length of the marks at the corners. */
  corner: number
}

/** Draws a frame with marks at its corners. A wider line beneath makes it visible on any picture. */
function Outline({ frame, x, y, corner }: OutlineProps) {
  const [left, top, right, bottom] = [x.start, y.start, x.end, y.end]
  const border = `M${left} ${top}H${right}V${bottom}H${left}Z`
  const corners = [
    `M${left} ${top + corner}V${top}h${corner}`,
    `M${right - corner} ${top}H${right}v${corner}`,
    `M${right} ${bottom - corner}V${bottom}h${-corner}`,
    `M${left + corner} ${bottom}H${left}v${-corner}`,
  ].join('')
  return (
    <g className={styles[frame]}>
      <path className={styles.casing} d={border} />
      <path className={styles.cornerCasing} d={corners} />
      <path className={styles.line} d={border} />
      <path className={styles.corner} d={corners} />
    </g>
  )
}

/** Draws the stage frame and the tracking zone over the camera's picture, and darkens what lies outside the stage frame. */
export function FrameLines({ edges }: { edges: Edges }) {
  const [x, y] = [spanOf(edges, 'stage', 'x'), spanOf(edges, 'stage', 'y')]
  return (
    <svg viewBox={`0 0 ${GRID.x} ${GRID.y}`} className={styles.lines} aria-hidden>
      <path
        className={styles.shade}
        fillRule="evenodd"
        d={`M0 0H${GRID.x}V${GRID.y}H0ZM${x.start} ${y.start}H${x.end}V${y.end}H${x.start}Z`}
      />
      <Outline frame="stage" x={x} y={y} corner={48} />
      <Outline frame="zone" x={spanOf(edges, 'zone', 'x')} y={spanOf(edges, 'zone', 'y')} corner={36} />
    </svg>
  )
}

/** How the lines of a frame look, for the legend. */
export const LineSample = ({ frame }: { frame: Frame }) => (
  <svg width={28} height={16} className={styles.sample} aria-hidden>
    <Outline frame={frame} x={{ start: 3, end: 25 }} y={{ start: 3, end: 13 }} corner={4} />
  </svg>
)

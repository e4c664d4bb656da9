// Charts. What draws them is large: it is fetched when the first one is shown.
import { render, stateBox } from '#kit'
import type { LineChart } from './lineChart'
import './chart.css'

/** Draws into a `.chart` within a `.chart-scroll`; a chart that stands there is replaced. */
export async function drawLine(box: HTMLElement, chart: LineChart): Promise<void> {
  const isBlank = !box.querySelector('canvas')
  if (isBlank) render(stateBox('loading'), box)
  try {
    const { draw } = await import('./lineChart')
    draw(box, chart)
  } catch {
    render(
      stateBox('failed', undefined, () => drawLine(box, chart)),
      box,
    )
  }
}

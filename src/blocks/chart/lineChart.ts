/*
 * Draws a line of values over labelled points, with a flat line across it at their mean. Loading
 * the module registers the echarts parts, and `draw` then works out the mean itself, so its caller
 * supplies only the texts for it. The chart stays bound to its box, where a later call finds it
 * and gives it new options.
 */
import { LineChart as Line } from 'echarts/charts'
import {
  GridComponent,
  LegendComponent,
  MarkLineComponent,
  TitleComponent,
} from 'echarts/components'
import { getInstanceByDom, init, use } from 'echarts/core'
import { CanvasRenderer } from 'echarts/renderers'
import { toFixed } from '#runtime'

use([Line, GridComponent, LegendComponent, MarkLineComponent, TitleComponent, CanvasRenderer])

export interface LineChart {
  title: string
  /** What the line is called, and the level across it. */
  name: string
  average: { name: string; label: string }
  points: { label: string; value: number }[]
}

const accent = '#0b6e8c'
const mark = '#c62f28'

export function draw(box: HTMLElement, { title, name, average, points }: LineChart): void {
  // Values 1, 2 and 6 give 3. Without points this is 0 / 0, NaN, so the mark line below is left
  // out then.
  const level = points.reduce((sum, { value }) => sum + value, 0) / points.length
  const chart = getInstanceByDom(box) ?? init(box)
  chart.resize()
  // The closing `true` replaces the former options instead of merging them, so no mark line
  // outlives its points. The second series has no data: it carries the mark line and its legend
  // entry.
  chart.setOption(
    {
      animation: false,
      title: {
        text: title,
        left: 0,
        top: 0,
        padding: 0,
        textStyle: { fontSize: 15, lineHeight: 20 },
      },
      legend: { top: 28, left: 0, data: [average.name, name] },
      grid: { top: 76, left: 44, right: 24, bottom: 28 },
      xAxis: { type: 'category', data: points.map(({ label }) => label) },
      yAxis: { type: 'value' },
      series: [
        {
          name,
          type: 'line',
          smooth: true,
          color: accent,
          data: points.map(({ value }) => value),
          label: {
            show: true,
            formatter: ({ dataIndex }: { dataIndex: number }) =>
              toFixed(points[dataIndex]!.value, 3),
          },
        },
        {
          name: average.name,
          type: 'line',
          color: mark,
          data: [],
          markLine: points.length
            ? {
                silent: true,
                symbol: 'none',
                data: [{ yAxis: level }],
                label: {
                  position: 'insideStartTop',
                  formatter: `${average.label}${toFixed(level, 2)}`,
                },
              }
            : undefined,
        },
      ],
    },
    true,
  )
}

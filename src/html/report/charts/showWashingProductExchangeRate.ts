// How fast the linen in use comes back to be washed: the rate of each day of a month, or of each month of a year.
import { drawLine } from '#blocks/chart'
import { choiceRow, customerRow, dateRow, fieldValue, pickDateInto, put } from '#blocks/form'
import { HeldQuery } from '#blocks/list'
import { addToTitleBar, html, pickFromList, render, showProgress, stateBox } from '#kit'
import {
  byId,
  format,
  getLoginInfo,
  initWindowReady,
  isCode,
  loadList,
  rowsOf,
  t,
  turnTo,
} from '#runtime'

/**
 * Draws the rate of exchange as a line, by the days of a month or by the months of a year. The
 * held query keeps what was last asked for; show reads it, loads the points, renders the card and
 * then draws the chart into it. The kind of period decides which dates can be picked, how points
 * are labelled and what the heading says. A title-bar button turns to the report by customer.
 */
const BY_CUSTOMER = '/html/report/charts/showCustomerExchangeRate.html'
const text = (key: string) => t(`showWashingProductExchangeRate.${key}`)

interface Point {
  /** "2024-05-31", of a year "2024-05". */
  note: string
  /**
   * Holds the rate of the whole month when a year is shown.
   */
  dayExchangeRate: number
}

/**
 * Code 2 is the year in the choices of the query; everything else is handled as a month.
 */
const isYear = (dateType: string | undefined) => isCode(dateType, 2)

/**
 * A month is left to the date picker. For a year a list of eleven is offered, from this year back
 * to ten years ago: in 2024 that is 2024 down to 2014. Leaving the list without a choice keeps the
 * old value.
 */
async function chooseDate(): Promise<void> {
  if (!isYear(fieldValue('dateType'))) return void pickDateInto('dateValue', { type: 'month' })
  const thisYear = new Date().getFullYear()
  const years = Array.from({ length: 11 }, (_, ago) => String(thisYear - ago))
  const chosen = await pickFromList(
    years.map((year) => ({ value: year, text: year })),
    { title: text('lblDate') },
  )
  if (chosen) put('dateValue', chosen.value)
}

/**
 * Changing the kind of period empties the date, because a month such as 2024-05 does not fit a
 * query by year. The change event bubbles, so the wrapper hears it and checks which field it came
 * from.
 */
const query = () => html`<div @change=${({ target }: Event) =>
  (target as HTMLElement).id === 'dateType' && put('dateValue', '')}>
    ${choiceRow({
      name: 'dateType',
      label: text('lblDateType'),
      all: t('common.optSelect'),
      choices: [
        { value: 1, text: text('txtMonth') },
        { value: 2, text: text('txtYear') },
      ],
    })}
  </div>
  ${dateRow({ id: 'dateValue', label: text('lblDate'), open: chooseDate })}
  ${customerRow({ sendsName: true })}`

initWindowReady({
  plusReady() {
    const main = document.querySelector('main')!
    const held = new HeldQuery({ query: query() }, () =>
      showProgress(show(), t('common.txtLoading')),
    )
    addToTitleBar(
      html`<button type="button" @click=${() => turnTo(BY_CUSTOMER)}>
        ${text('btnByCustomer')}
      </button>`,
    )

    async function show(): Promise<void> {
      const { dateType, dateValue = '', cusComId = '', cusComName = '' } = held.query
      // dateType is left out while none is chosen, whereas the other three go along even when
      // empty.
      const asked = { ...(dateType ? { dateType } : {}), dateValue, cusComId, cusComName }
      const url = '/report/dayWashingReport/loadDayReportList'
      const answer = await loadList<Point>(main, url, asked, show)
      if (!answer) return
      const ofYear = isYear(dateType)
      const name = answer.extra?.cusComInfo?.comName ?? getLoginInfo().comName ?? ''
      // If no date was asked for, the heading names the current month or year.
      const date = dateValue || format(new Date(), ofYear ? 'yyyy' : 'yyyy-MM')
      // The label is the last part of the note: "2024-05-31" gives "31" in a month, "2024-05"
      // gives "05" in a year. A rate that is no number is drawn as 0.
      const points = rowsOf(answer.data).map(({ note, dayExchangeRate }) => ({
        label: String(note).split('-')[ofYear ? 1 : 2] ?? '',
        value: Number(dayExchangeRate) || 0,
      }))
      render(
        html`<section class="card">
          <h2>${name} ${date}${text(ofYear ? 'txtMonthRate' : 'txtDayRate')}</h2>
          ${points.length ? '' : stateBox('empty')}
          <div class="chart-scroll" ?hidden=${!points.length}>
            <div class="chart" id="chart" style="min-width: ${points.length * 44}px"></div>
          </div>
        </section>`,
        main,
      )
      // The chart's element exists only after the render above, so drawing must follow it. It gets
      // 44 pixels a point, at least 1364 for 31 days.
      if (!points.length) return
      await drawLine(byId('chart'), {
        title: text('txtChartTitle'),
        name: text('txtSwapRate'),
        points,
        average: { name: text('txtAvgRate'), label: text('txtAvg') },
      })
    }

    show()
  },
})

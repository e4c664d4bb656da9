// What linen a customer had kept too long when it was counted.
import { lineTable } from '#blocks/record'
import { RecordView, text } from '#blocks/recordScreen'
import {
  type RptCustomerChipTimeout,
  snapshotCalls,
  snapshotText,
} from '#business/chipReports/timeouts'
import { addToTitleBar, html, stateBox } from '#kit'
import { initWindowReady, loadInPlace, rowsInText, t } from '#runtime'

/**
 * One line as it is read out of the text in `dataJson`; the names have to match those stored
 * there.
 */
interface Line {
  productName: string
  cnt: number
}

initWindowReady({
  plusReady() {
    // The view loads the count and shows its three facts, then passes the same record on to
    // `below` for the linen.
    new RecordView<RptCustomerChipTimeout>({
      load: snapshotCalls.load,
      fields: [
        text('cusComName', snapshotText('lblCusComName')),
        text('createTime', snapshotText('lblCounted')),
        text('intervalDay', snapshotText('lblDays')),
      ],
      // The lines are stored as text within the record, so they need no second request.
      below: ({ dataJson }) => {
        const lines = rowsInText<Line>(dataJson)
        // Without lines the box for an empty state takes the place of the whole card, so neither
        // the advice nor a table with bare headings is shown.
        if (!lines.length) return stateBox('empty')
        return html`<section class="card">
          <p class="advice">${snapshotText('txtLinen')}</p>
          ${lineTable(lines, [
            { title: t('common.thProduct'), value: ({ productName }) => productName },
            { title: t('common.thQty'), kind: 'count', numberCss: 'bad', value: ({ cnt }) => cnt },
          ])}
        </section>`
      },
    })
    const list = '/html/report/rptCustomerChipTimeout/listRptCustomerChipTimeout.html'
    // The button leads to the earlier counts through `loadInPlace` and a click handler, where
    // other title bar buttons carry their address in a `url` attribute.
    addToTitleBar(
      html`<button type="button" @click=${() => loadInPlace(list, true)}>
        ${snapshotText('btnHistory')}
      </button>`,
    )
  },
})

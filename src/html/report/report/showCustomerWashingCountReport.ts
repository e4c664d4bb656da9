// What each customer had collected and delivered, and is still owed.
import { customerRow, dateRangeRow, pickerRow } from '#blocks/form'
import { ReportScreen } from '#blocks/report'
import { areasIn, type ProductCount } from '#business/reports/washingCounts'
import { html } from '#kit'
import { initWindowReady, t } from '#runtime'

/**
 * showCustomerWashingCountReport2 takes its texts from the same prefix, so changing a key such as
 * `dlgTitle` touches both screens.
 */
const text = (key: string) => t(`showCustomerWashingCountReport.${key}`)

initWindowReady({
  plusReady() {
    // The staff member's name goes as `staffCname` here, while showProductWashingCountReport calls
    // the same field `staffName`; the two can't simply share one row.
    new ReportScreen<ProductCount>({
      url: '/workOrderReport/ajax/loadCustomerWashingCount',
      queryTitle: text('dlgTitle'),
      query: html`${customerRow({ sendsName: true })}
      ${pickerRow({
        kind: 'staff',
        label: text('lblStaff'),
        key: 'staffId',
        name: 'staffCname',
        sendsName: true,
      })}
      ${dateRangeRow()}`,
      // `areasIn` turns the whole answer, not just its `data`, into areas; each becomes a band
      // with its name as the title and its counts as the rows.
      report: (answer) => ({
        columns: [
          {
            title: t('common.thProduct'),
            pinned: 120,
            value: ({ productName }) => productName,
          },
          {
            title: t('common.txtGet'),
            kind: 'count',
            sum: true,
            numberCss: 'bad',
            value: ({ getCount }) => getCount,
          },
          {
            title: t('common.txtSend'),
            kind: 'count',
            sum: true,
            value: ({ backCount }) => backCount,
          },
          {
            title: t('common.thOwe'),
            kind: 'count',
            sum: true,
            // Taken as the server gives it, not worked out from the two columns before it, so it
            // needn't equal their difference.
            value: ({ oweCount }) => oweCount,
          },
        ],
        bands: areasIn(answer).map(({ name, counts }) => ({ title: name, rows: counts })),
      }),
      fileUrl: '/workOrderReport/exportCustomerWashingCount',
    })
  },
})

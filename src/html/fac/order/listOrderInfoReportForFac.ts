// How purchases are being paid month by month.
import { choiceRow, customerRow, dateRangeRow } from '#blocks/form'
import { ReportScreen } from '#blocks/report'
import { addressDates } from '#business/supplyOrders/list'
import { paymentReport } from '#business/supplyOrders/report'
import { html, nothing } from '#kit'
import { initWindowReady, isMaker, rowsOf, t } from '#runtime'

const text = (key: string) => t(`facOrderReport.${key}`)

initWindowReady({
  plusReady() {
    // Taken once, when the page opens, so that every report made on it counts from the same
    // moment, even past midnight or after a new query.
    const opened = new Date()
    // The columns are worked out on this page by paymentReport from the orders themselves; the
    // server delivers rows and no sums by month.
    new ReportScreen({
      url: '/fac/facOrderInfo/loadFacOrderForReport',
      // The paging is fixed here and not left to the user. State and customer are sent when they
      // are chosen and otherwise left out, while empty dates go along as empty strings.
      params: ({ startDate = '', endDate = '', orderState, cusComId }) => ({
        page: 1,
        pageSize: -1,
        startDate,
        endDate,
        ...(orderState && { orderState }),
        ...(cusComId && { cusComId }),
      }),
      presets: addressDates(),
      queryTitle: text('dlgQueryTitle'),
      query: html`${dateRangeRow({ isWhole: true })}
        ${isMaker() ? customerRow({ label: text('lblWashingCompany') }) : nothing}
        ${choiceRow({
          name: 'orderState',
          label: t('listFacOrder.lblOrderState'),
          all: t('listFacOrder.optAll'),
          choices: [1, 3, 2].map((value) => ({ value, text: t(`listFacOrder.opt${value}`) })),
        })}`,
      // rowsOf stands between the answer and the report, so that paymentReport gets rows to work
      // on.
      report: ({ data }) => paymentReport(rowsOf(data), opened),
      fileTitle: text('pageTitle'),
      empty: text('txtNone'),
    })
  },
})

// Linen by where it is, and for how long nothing has happened to it.
import { dateRow, pickDateInto } from '#blocks/form'
import { given } from '#blocks/list'
import { ReportScreen } from '#blocks/report'
import {
  countOf,
  countText,
  idleColumn,
  type KindRow,
  productColumn,
} from '#business/chipReports/counts'
import { format, initWindowReady, json2parameter, rowsOf } from '#runtime'

/** The server's word for linen at customers, of which it can tell at which. */
const DELIVERED = '送货'

const byCustomer = ({ chip_state, product_id }: KindRow) =>
  chip_state === DELIVERED
    ? `/html/report/report/chips/showTimeoutProductForCus.html?${json2parameter({ days: 4, productId: product_id })}`
    : undefined

initWindowReady({
  plusReady() {
    new ReportScreen<KindRow>({
      url: '/report/ajax/countChipsNotUsed',
      params: given,
      queryTitle: countText('dlgTitle'),
      query: dateRow({
        id: 'startDate',
        label: countText('lblSince'),
        open: () => pickDateInto('startDate'),
      }),
      offers: { startDate: format(new Date(), 'yyyy-MM-dd') },
      report: ({ data }) => ({
        columns: [
          productColumn(96),
          { title: countText('thStatus'), value: ({ chip_state }) => chip_state },
          countOf(byCustomer),
          idleColumn(),
        ],
        bands: [{ rows: rowsOf(data) }],
      }),
    })
  },
})

import { choiceRow, customerRow, pickerRow } from '#blocks/form'
import { bandsBy, ReportScreen } from '#blocks/report'
import { html, nothing } from '#kit'
import { getComId, rowsOf, t } from '#runtime'

interface TimeoutRow {
  cusComName?: string
  productName: string
  /** Pieces kept for longer than was asked for. */
  cnt: number
}

const text = (key: string, values = {}) => t(`showTimeoutChip.${key}`, values)

const offered = [7, 15, 30, 60, 90, 180]
/** Hotels mostly ask for a month. */
const offeredToCustomers = [30, 7, 15, 60, 90, 180]

/** A hotel has no products of its own making: it is offered what it has, in whichever department. */
const ofOwnLinen = () => ({ cusComId: getComId(), cusDeptId: '', onlyCusProduct: true })

/** A customer sees its own linen, a washing company that of all. */
export function timeoutReport({ isCustomer = false } = {}): void {
  new ReportScreen<TimeoutRow>({
    url: isCustomer
      ? '/report/productChipInfo/ajax/loadTimeoutCountForCustomer'
      : '/report/productChipInfo/ajax/loadTimeoutCount',
    params: (query) => (isCustomer ? query : { ...query, page: 1 }),
    queryTitle: text('dlgTitle'),
    query: html`${isCustomer ? nothing : customerRow({ sendsName: true })}
      ${pickerRow({
        kind: 'product',
        key: 'productId',
        name: 'productName',
        sendsName: true,
        label: t('common.thProduct'),
        params: { workType: 0, notAddProduct: true, ...(isCustomer && ofOwnLinen()) },
      })}
      ${choiceRow({
        name: 'dayType',
        label: text('lblInterval'),
        choices: (isCustomer ? offeredToCustomers : offered).map((count) => ({
          value: count,
          text: text('optDays', { count }),
        })),
        value: isCustomer ? 30 : 7,
      })}`,
    summary: (_, { dayType }) =>
      html`<p class="muted">${text('txtTip1')}<b class="bad">${dayType}</b>${text('txtTip2')}</p>`,
    report({ data }) {
      const rows = rowsOf<TimeoutRow>(data)
      const hasNames = rows.some(({ cusComName }) => cusComName)
      return {
        columns: [
          { title: t('common.thProduct'), value: ({ productName }) => productName },
          { title: t('common.thQty'), kind: 'count', value: ({ cnt }) => cnt },
        ],
        // Linen that nobody is written down for stands apart from that of the customer before it.
        bands: bandsBy(
          rows,
          ({ cusComName }) => cusComName,
          ({ cusComName }) => cusComName || (hasNames ? '-' : undefined),
        ),
      }
    },
    empty: text('txtNothing'),
  })
}

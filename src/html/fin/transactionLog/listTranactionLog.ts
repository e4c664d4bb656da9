// The payments that a company has received or made, with what they cost.
import { choiceRow, customerRow, dateRangeRow } from '#blocks/form'
import { ListScreen, offerExport } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import type { TransactionLog } from '#business/finance'
import { transactionFields } from '#business/finance/books'
import { html } from '#kit'
import { initWindowReady, isCode, t } from '#runtime'

/**
 * Lists payments with a search by order date, payment date, way of payment and customer, and
 * offers the same list for export. Its own texts come from the listTranactionLog group by way of
 * `text`.
 */
const text = (key: string) => t(`listTranactionLog.${key}`)

/**
 * Each range has its own pair of names, so that order dates and payment dates are sent as separate
 * parameters and one does not overwrite the other.
 */
const query = () =>
  html`${dateRangeRow({
    label: text('lblOrderDate'),
    names: ['orderStartDate', 'orderEndDate'],
  })}
  ${dateRangeRow({ label: text('lblPayTime'), names: ['payStartDate', 'payEndDate'] })}
  ${choiceRow({
    name: 'payType',
    label: text('lblPayWay'),
    all: t('common.txtAll'),
    choices: [
      { value: 'HUIFU', text: text('optOnline') },
      { value: 'MANUAL', text: text('optByHand') },
    ],
  })}
  ${customerRow({ sendsName: true })}`

initWindowReady({
  plusReady() {
    // Kept in a constant because offerExport needs the list itself.
    const list = new ListScreen<TransactionLog>({
      url: '/fin/transactionLog/loadTransactionLogList',
      query: query(),
      queryTitle: text('dlgQueryTitle'),
      row: listRow(transactionFields(), 'title'),
      // Instalments of purchases.
      isMarked: ({ orderType }) => isCode(orderType, 7),
    })
    offerExport(list, '/fin/transactionLog/exportTransactionLogList', text('btnExport'))
  },
})

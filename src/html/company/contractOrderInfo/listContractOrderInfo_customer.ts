// What others have sent to the company: hotels sign for it, washing companies book it in.
import { dateRangeRow, pickerRow } from '#blocks/form'
import { given, ListScreen } from '#blocks/list'
import type { ContractOrderInfo } from '#business/deliveryNotes'
import { noteRow } from '#business/deliveryNotes/list'
import { html } from '#kit'
import { getLoginInfo, initWindowReady, t } from '#runtime'

/**
 * Lists the notes that have arrived, in one tab for the unsigned and one for the signed, with a
 * search by date and supplier. The type of the user's company decides which page a note opens. It
 * is looked up once, when the page is ready, and used for every row.
 */
const text = (key: string) => t(`listContractOdCus.${key}`)

/** By type of company. Nobody else can do anything with what arrives. */
const details: Record<string, string> = {
  '01': '/html/company/contractOrderInfo/showContractOrderInfo_customer2.html',
  '02': '/html/company/contractOrderInfo/showContractOrderInfo_customer.html',
}

initWindowReady({
  plusReady() {
    const detail = details[getLoginInfo().comType ?? '']
    new ListScreen<ContractOrderInfo>({
      url: '/company/contractOrderInfo/ajax/loadContractOrderInfoListForCustomer',
      tabs: [
        { text: text('tabUnSigned'), params: { orderState: -1 }, badge: 'unsignedCount' },
        { text: text('tabSigned'), params: { orderState: 4 }, name: 'Signed' },
      ],
      // The tab comes last, so its orderState, -1 or 4, wins over one of the same name in the
      // search.
      params: (query, tab) => given({ ...query, ...tab.params }),
      queryTitle: text('dlgQueryTitle'),
      query: html`${dateRangeRow({ isWhole: true })}
        ${pickerRow({
          kind: 'supplier',
          label: text('lblSelectFactory'),
          key: 'comId',
          name: 'comName',
        })}`,
      // The received quantity stands beside the total, so that a difference can be seen without
      // opening the note.
      row: (note) =>
        noteRow(note, {
          title: note.comName,
          lines: [
            [text('lblOrderDate'), note.orderDate],
            [text('lblOrderState'), note.orderStateName],
            [text('lblTotalQty'), note.totalQty],
            [text('lblReceivedQty'), note.receivedQty],
          ],
          goods: note.contractOrderDetailList,
        }),
      // For type '02' and id 7 this gives showContractOrderInfo_customer.html?id=7. For a type
      // without a page it gives undefined, so there is no address to go to.
      open: ({ id }) => detail && `${detail}?id=${id}`,
    })
  },
})

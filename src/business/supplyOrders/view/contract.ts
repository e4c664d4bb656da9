// The contract that settles an order: to be signed, read or kept. For its goods there is another one, the receipt.
import type { RecordAction } from '#blocks/recordScreen'
import { alert, html, nothing } from '#kit'
import { isCode, isOwnCompany, openUrl, openWindow, save, t } from '#runtime'
import { downloadFile } from '#runtime/files'
import { isIn, isRental, type Reload, type ShownOrder } from './shownOrder'

const text = (key: string) => t(`showFacOrder.${key}`)
const folder = '/html/company/contractInfo'

/** A rental is drawn up by the laundry, on paper where it has agreed so with the hotel. */
function formFor({ id, terms, ...order }: ShownOrder): string {
  if (!isRental(order)) return `addElectContractInfo.html?sourceType=1&sourceRefId=${id}`
  const form = isCode(terms?.contractType, 0) ? 'addContractInfo' : 'addRentElecContractInfo1'
  return `${form}.html?sourceType=7&sourceRefId=${id}`
}

export const signContract = (): RecordAction<ShownOrder> => ({
  text: text('btnSign'),
  id: 'btnSign',
  isMain: true,
  when: (_, order) => !order.contract && (!isRental(order) || isOwnCompany(order.comId)),
  tap: (_, _button, order) => openUrl(`${folder}/${formFor(order)}`),
})

/** The server draws the receipt up, once for each order; the buyer says there who signs it. */
export const receipt = (reload: Reload): RecordAction<ShownOrder> => ({
  text: text('btnReceipt'),
  id: 'btnReceipt',
  when: (_, order) => !isRental(order) && isOwnCompany(order.cusComId) && isIn(order, 2, 4),
  async tap(_, button, { id }) {
    const made = await save<{ id?: number } | undefined>({
      url: '/fac/facOrderInfo/makeReceiveContract',
      type: 'get',
      button,
      data: { id },
      afterRefusal: reload,
    })
    if (!made) return
    const contractId = made.data?.id
    if (contractId) return openUrl(`${folder}/showFacReceiveContractInfo.html?id=${contractId}`)
    // The server needn't name it. It is among those that wait to be signed, perhaps once the maker has done its part.
    await alert(text('msgReceipt'))
    openUrl(`${folder}/listContractInfo.html?contractState=1`)
  },
})

/** Buttons below are for what moves the order on. */
export function contractRows(order: ShownOrder) {
  const { contract } = order
  if (!contract) return nothing
  const screen = isRental(order) ? 'showRentContractInfo' : 'showContractInfo'
  // It asks guests to sign in, and is there once they have.
  const show = () => openWindow(`${folder}/${screen}.html?id=${contract.id}`)
  const download = () => downloadFile(`/company/contractInfo/viewPdf/${contract.id}`)
  const row = (key: string, tap: () => unknown) =>
    html`<button type="button" class="row opens" @click=${tap}><span>${text(key)}</span></button>`
  return html`<section class="card">
    ${row('btnShowContract', show)} ${row('btnDownloadContract', download)}
  </section>`
}

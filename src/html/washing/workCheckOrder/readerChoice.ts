// Linen is read with the app's own reader, or with one that stands on the desk. A device mostly stays with one of them.
import { ReadingPart } from '#blocks/reading'
import type { FormPart } from '#blocks/recordScreen'
import { Desk } from '#business/chips/checkIn'
import { ProductReader, readLines, warnOfOneProduct } from '#business/chips/reading'
import { appRuntime } from '#host'
import { html, nothing } from '#kit'
import { keepOnDevice, keptOnDevice, reloadPage, t } from '#runtime'

const KEY = 'readsAtDesk'
const isAtDesk = keptOnDevice<boolean>(KEY) ?? false
let desk: Desk | undefined

/** `check` tells what keeps the linen from being saved besides its reading, if anything. */
export const readLinen = (check: () => string | undefined): ReadingPart<ProductReader> =>
  new ReadingPart({
    make(place, onChange) {
      desk = isAtDesk ? new Desk() : undefined
      return new ProductReader(place, {
        device: desk?.device,
        onChange,
        noProducts: t('addWorkOrderInfo.msgNoTag'),
        failure: t('chips.msgNetworkError'),
        warn: warnOfOneProduct,
      })
    },
    check: ({ reader }) =>
      check() ?? (reader.codes.length ? undefined : t('addWorkOrderInfo.msgNoTag')),
    fields: ({ reader }) => ({ tagList: reader.codes.join() }),
    view: (products) => readLines(products),
  })

/** The order is saved: the next linen may come. */
export const readOn = (): void => desk?.next()

/** Two readers never share a page: it is loaded anew for the other one, and goes on with what was read. */
function change(toDesk: boolean): void {
  if (toDesk === isAtDesk) return
  keepOnDevice(KEY, toDesk)
  reloadPage()
}

export const readerChoice = (): FormPart => ({
  view() {
    const tab = (text: string, atDesk: boolean) =>
      html`<button
        type="button"
        class="tab ${atDesk === isAtDesk ? 'active' : ''}"
        @click=${() => change(atDesk)}
      >${t(`addWorkOutOrderInfoByBle.${text}`)}</button>`
    return appRuntime()
      ? html`<div class="tabs">${tab('tabHand', false)}${tab('tabDesk', true)}</div>`
      : nothing
  },
})

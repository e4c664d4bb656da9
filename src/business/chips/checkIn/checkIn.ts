// Checking in clean linen: the pieces of a pack are read, and saved together. What a pack may hold differs.

import type { ChipReader } from '#blocks/reading'
import type { ProductReader } from '#business/chips/reading'
import {
  addToTitleBar,
  alert,
  confirm,
  html,
  type nothing,
  render,
  type TemplateResult,
} from '#kit'
import { byId, openWindow, save, t, Unsaved } from '#runtime'
import type { Desk } from './desk'

export interface Pack {
  readonly products: ProductReader
  /** The lines of what was read. */
  view(): TemplateResult | typeof nothing
  /** What keeps it from being saved, if anything. */
  readonly fault: string | undefined
  /** What the user has to agree to first, if anything. */
  readonly question?: string | undefined
  readonly request: { url: string; data: object; contentType?: string }
  /** Said when it is saved. */
  readonly saved: string
  /** What the way to the dispatch is called, if not as usual. */
  readonly dispatch?: string
  /** Where packs come one after the other. */
  readonly desk?: Desk | undefined
}

/** The reader must be let go before another screen can use it. */
export function dispatchLink(
  reader: Pick<ChipReader, 'release'>,
  text = t('addWorkCheckOrderByBleNew.btnAddOutOrder'),
): void {
  const open = async () => {
    if (await reader.release()) openWindow('/html/washing/workCheckOrder/addWorkOutOrderInfo.html')
  }
  addToTitleBar(
    html`<button type="button" id="btnAddOutWorkInfo" @click=${open}>
      ${text}
    </button>`,
  )
}

/** `make` is told how to say that the pack has changed. */
export function checkIn(make: (changed: () => void) => Pack): void {
  const unsaved = new Unsaved(() => pack?.products.draft)
  const changed = () => {
    render(pack.view(), byId('productNames'))
    unsaved.keep()
  }
  const pack = make(changed)
  const { products } = pack
  dispatchLink(products.reader, pack.dispatch)
  products.restore(unsaved.kept)
  byId('btnSave').onclick = async () => {
    const saved = await save({
      ...pack.request,
      button: '#btnSave',
      check: () => pack.fault,
      data: async () => {
        const { desk, question, request } = pack
        if (question && !(await confirm(question))) return undefined
        await desk?.rest()
        return request.data
      },
      seenIn: '/html/washing/workCheckOrder/listWorkCheckOrder.html',
    })
    if (!saved) return
    pack.desk?.next()
    await products.clear()
    await alert(pack.saved)
  }
}

// Checking in clean linen: the pieces of a pack are read, and saved together. What a pack may hold differs.

import type { ChipReader, ReadingDraft } from '#blocks/reading'
import type { ProductReader, ProductReaderOptions } from '#business/chips/reading'
import { addToTitleBar, alert, html, type nothing, render, type TemplateResult } from '#kit'
import { byId, openWindow, save, t, Unsaved } from '#runtime'
import type { Desk } from './desk'

/** What the reader of a pack tells. */
export type PackEvents = Pick<ProductReaderOptions, 'onChange'>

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

export function checkIn(make: (on: PackEvents) => Pack): void {
  const unsaved = new Unsaved<ReadingDraft>(() => pack?.products.draft)
  const onChange = () => {
    render(pack.view(), byId('productNames'))
    unsaved.keep()
  }
  const pack = make({ onChange })
  const { products, desk } = pack
  dispatchLink(products.reader, pack.dispatch)
  if (unsaved.kept) desk?.rest()
  products.restore(unsaved.kept)

  byId('btnSave').onclick = async () => {
    if (!(await products.finish())) return
    const { request } = pack
    const saved = await save({
      ...request,
      button: '#btnSave',
      check: () => pack.fault,
      data: async () => {
        // The next pieces may lie under the reader before the user has answered.
        products.rest(true)
        if (!(await products.agrees(pack.question))) return undefined
        products.stop()
        await desk?.rest()
        return request.data
      },
      stores: 'addition',
    })
    products.rest(false)
    if (!saved) return
    desk?.next()
    await products.saved()
    await alert(pack.saved)
  }
}

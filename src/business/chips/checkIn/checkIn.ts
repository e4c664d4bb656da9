// Checking in clean linen: the pieces of a pack are read, and saved together. What a pack may hold differs.

import type { ChipReader, ReadingDraft } from '#blocks/reading'
import type { ProductReader, ProductReaderOptions } from '#business/chips/reading'
import {
  addToTitleBar,
  alert,
  confirm,
  html,
  type nothing,
  render,
  type TemplateResult,
} from '#kit'
import { byId, mayLoseContent, openWindow, save, t, Unsaved } from '#runtime'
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

/** The way to the dispatch. What was read and isn't saved is given up there, as its reader is used again. */
export function dispatchLink(
  reader: Pick<ChipReader, 'clear' | 'release'>,
  text = t('addWorkCheckOrderByBleNew.btnAddOutOrder'),
): void {
  const open = async () => {
    if (!(await mayLoseContent())) return
    await reader.clear()
    await reader.release()
    openWindow('/html/washing/workCheckOrder/addWorkOutOrderInfo.html')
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
  products.restore(unsaved.kept)

  byId('btnSave').onclick = async () => {
    const saved = await save({
      // What was read can change until it is held.
      get url() {
        return pack.request.url
      },
      contentType: pack.request.contentType,
      button: '#btnSave',
      holds: products,
      check: () => pack.fault,
      data: async () => {
        const { question, request } = pack
        const agrees = !question || (await confirm(question, { title: t('common.msgTitle') }))
        return agrees ? request.data : undefined
      },
      stores: 'addition',
    })
    if (!saved) return
    desk?.next()
    await alert(pack.saved)
  }
}

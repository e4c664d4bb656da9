// Checking in clean linen: the pieces of a pack are read, and saved together. What a pack may hold differs.

import type { ChipReader, ReadingDraft } from '#blocks/reading'
import { LastSent } from '#business/chips/packs'
import type { ProductReader, ProductReaderOptions } from '#business/chips/reading'
import { addToTitleBar, alert, html, type nothing, render, type TemplateResult } from '#kit'
import { byId, openWindow, save, t, Unsaved } from '#runtime'
import type { Desk } from './desk'
import { isCheckedIn, type SentPack } from './isCheckedIn'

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
  const beginNext = async ({ codes }: SentPack) => {
    desk?.next()
    await products.saved(codes)
  }
  const last = new LastSent<SentPack, boolean>({
    doubt: t('chips.msgInDoubt'),
    find: isCheckedIn,
    name: ({ codes }) => t('chips.txtPack', { count: codes.length }),
    rest: (isResting) => products.reader.rest(isResting),
    stored: async (sent) => {
      await beginNext(sent)
      await alert(pack.saved)
    },
    givenUp: beginNext,
  })

  dispatchLink(products.reader, pack.dispatch)
  const { sent } = last
  if (sent || unsaved.kept) desk?.rest()
  if (sent) {
    // The same pack, which would be here once more when all is stored.
    unsaved.forget()
    last.takeUp(() => products.restore(sent.reading))
  } else {
    products.restore(unsaved.kept)
  }

  byId('btnSave').onclick = async () => {
    const saved = await save({
      ...pack.request,
      button: '#btnSave',
      check: () => pack.fault,
      data: async () => {
        const { question, request } = pack
        const { lines, read, draft: reading, reader } = products
        const unbooked = read?.unbooked ?? []
        const sent = { codes: reader.codes, lines, unbooked, reading, url: request.url }
        const agrees = () => reader.agrees(question)
        if (!(await last.send(sent, request.data, agrees))) return undefined
        await desk?.rest()
        return request.data
      },
      repeats: last.repeats,
    })
    await last.hear(saved)
  }
}

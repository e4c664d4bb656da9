// Checking in clean linen: the pieces of a pack are read, and saved together. What a pack may hold differs.

import type { ChipReader, ReadingDraft } from '#blocks/reading'
import type { ProductReader, ProductReaderOptions, ReadProducts } from '#business/chips/reading'
import {
  addToTitleBar,
  alert,
  confirm,
  html,
  type nothing,
  render,
  showProgress,
  type TemplateResult,
} from '#kit'
import { byId, mayBeStored, openWindow, save, settle, t, Unsaved } from '#runtime'
import type { Desk } from './desk'
import { isCheckedIn } from './packs'

/** What the reader of a pack tells and asks. */
export type PackEvents = Pick<ProductReaderOptions, 'onChange' | 'onBeforeRead'>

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

/** A pack that went out, and the call that it was sent to. */
type SentPack = ReadProducts & { url: string }

interface Draft {
  reading: ReadingDraft | undefined
  sent: SentPack | undefined
}

export function checkIn(make: (on: PackEvents) => Pack): void {
  /** It may be stored, although no answer has said so. Other pieces can have been read since. */
  let sent: SentPack | undefined
  const unsaved = new Unsaved<Draft>(() => {
    const reading = pack?.products.draft
    return reading || sent ? { reading, sent } : undefined
  })
  const onChange = () => {
    render(pack.view(), byId('productNames'))
    unsaved.keep()
  }
  const onBeforeRead = () => {
    if (!sent) return true
    mayGoOn().then((goesOn) => goesOn && products.reader.read())
    return false
  }
  const pack = make({ onChange, onBeforeRead })
  const { products } = pack

  const next = async () => {
    sent = undefined
    pack.desk?.next()
    await products.clear()
    await alert(pack.saved)
  }
  /** Nothing may join a pack that is stored, nor may it be saved once more. */
  const mayGoOn = async (): Promise<boolean> => {
    if (!sent) return true
    const isStored = await showProgress(isCheckedIn(sent), t('chips.txtFindingOut'))
    if (isStored) {
      settle(sent.url)
      await next()
    } else if (isStored === false) {
      sent = undefined
    }
    return isStored === false
  }

  dispatchLink(products.reader, pack.dispatch)
  if (unsaved.kept) {
    sent = unsaved.kept.sent
    products.restore(unsaved.kept.reading)
    if (unsaved.kept.reading) pack.desk?.rest()
  }
  byId('btnSave').onclick = async () => {
    if (!(await mayGoOn())) return
    const saved = await save({
      ...pack.request,
      button: '#btnSave',
      check: () => pack.fault,
      data: async () => {
        const { desk, question, request } = pack
        if (question && !(await confirm(question))) return undefined
        if (desk) await desk.rest()
        else products.reader.stop()
        sent = { ...products.read!, url: request.url }
        return request.data
      },
      repeats: {
        find: async () =>
          sent && (await isCheckedIn(sent)) ? { state: 0, data: null } : undefined,
      },
    })
    if (saved) return next()
    if (!mayBeStored()) sent = undefined
    await mayGoOn()
  }
}

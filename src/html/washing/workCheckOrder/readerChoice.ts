// Linen is read with the app's own reader, or with one that stands on the desk. A device mostly stays with one of them.
import { type PartReader, ReadingPart } from '#blocks/reading'
import type { FormPart } from '#blocks/recordScreen'
import { Desk } from '#business/chips/checkIn'
import { OthersLinen, ProductReader, readLines, warnOfOneProduct } from '#business/chips/reading'
import { confirm, html, nothing } from '#kit'
import { type Answer, isApp, keepOnDevice, keptOnDevice, reloadPage, t } from '#runtime'

const KEY = 'readsAtDesk'
const isAtDesk = keptOnDevice<boolean>(KEY) ?? false
let reader: LinenReader | undefined

class LinenReader implements PartReader {
  readonly products: ProductReader
  private readonly desk = isAtDesk ? new Desk() : undefined
  // Of the save under way.
  /** It has stopped the desktop reader. */
  private wasOn = false
  /** The linen went out with it. */
  private isOut = false

  constructor(place: HTMLElement, changed: () => void) {
    const { desk } = this
    this.products = new ProductReader(place, {
      device: desk?.device,
      findsOwners: true,
      onChange: () => {
        desk?.follow(this.products.reader.stage)
        changed()
      },
      noProducts: t('addWorkOrderInfo.msgNoTag'),
      failure: t('chips.msgNetworkError'),
      warn: warnOfOneProduct,
    })
  }

  get fault() {
    return this.products.fault
  }

  get draft() {
    return this.products.draft
  }

  restore(draft: PartReader['draft']): void {
    this.products.restore(draft)
    if (draft) this.desk?.rest()
  }

  finish(): Promise<boolean> {
    return this.products.finish()
  }

  rest(isResting: boolean): void {
    const { desk } = this
    if (isResting) {
      this.wasOn = !!desk?.isOn
      this.isOut = false
    }
    this.products.rest(isResting)
    if (isResting) return
    if (this.isOut) desk?.rest()
    // Who has given the save up may have more for the same order.
    else if (this.wasOn) desk?.readOn()
  }

  agrees(question?: string): Promise<boolean> {
    return this.products.agrees(question)
  }

  stop(): void {
    this.isOut = true
    this.products.stop()
  }

  /** What the server wants to know before it stores the linen: who doesn't agree to it has sent none. */
  async answer({ message = '' }: Answer): Promise<boolean> {
    this.isOut = await confirm(t(message))
    return this.isOut
  }

  saved(): Promise<void> {
    this.desk?.next()
    return this.products.saved()
  }
}

/** `check` tells what keeps the linen from being saved besides its reading, if anything. */
export const readLinen = (check: () => string | undefined): ReadingPart<LinenReader> =>
  new ReadingPart({
    make: (place, changed) => {
      reader = new LinenReader(place, changed)
      return reader
    },
    check: ({ products }) =>
      check() ?? (products.reader.codes.length ? undefined : t('addWorkOrderInfo.msgNoTag')),
    fields: ({ products }) => ({ tagList: products.reader.codes.join() }),
    view: ({ products }) => readLines(products),
  })

/** What of it another customer's order would have to hold. */
export const othersLinen = (cusComId: () => unknown): OthersLinen =>
  new OthersLinen(() => reader?.products, cusComId)

export const askAboutLinen = (asked: Answer): Promise<boolean> => reader!.answer(asked)

/** Two readers never share a page: it is loaded anew for the other one. */
async function change(toDesk: boolean): Promise<void> {
  if (toDesk === isAtDesk || (reader && !(await reader.products.reader.release()))) return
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
    return isApp()
      ? html`<div class="tabs">${tab('tabHand', false)}${tab('tabDesk', true)}</div>`
      : nothing
  },
})

import { alert, html, live, nothing, render, showProgress, stateBox } from '#kit'
import {
  acceptNews,
  byId,
  type Edit,
  enter,
  fact,
  hear,
  keepTyped,
  mayLoseContent,
  newsIn,
  renew,
  save,
  t,
  Unsaved,
  unedited,
  valuesOf,
} from '#runtime'
import { type Hotel, loadSettlePrices, type SettlePrice } from './settlePrices'

const text = (key: string) => t(`otaPrice.${key}`)

interface Draft {
  cusComId: number
  edit: Edit
}

/** The prices of one hotel at a time, to be typed. Its button to save them is there when they are. */
export class PriceForm {
  /** Whose prices stand there, or are on their way. */
  private hotel: Hotel | undefined
  private roomTypes: string[] = []
  /** The prices by type of room. */
  private edit = unedited({})
  private readonly unsaved = new Unsaved<Draft>(() => this.draft)
  /** What was typed before the page was loaded again, until it is given up. */
  private before = this.unsaved.kept

  constructor(
    private readonly box: HTMLFormElement,
    private readonly footer: HTMLElement,
  ) {
    box.onsubmit = (event) => event.preventDefault()
    byId('btnSave').onclick = this.save
  }

  private get draft(): Draft | undefined {
    const { hotel, edit } = this
    return hotel && Object.keys(edit.typed).length ? { cusComId: hotel.cusComId, edit } : undefined
  }

  /** Takes the prices away, unless the user wants to save them first. */
  async clear(): Promise<boolean> {
    if (!(await mayLoseContent())) return false
    this.hotel = undefined
    this.edit = unedited({})
    this.before = undefined
    keepTyped()
    this.footer.hidden = true
    render(nothing, this.box)
    return true
  }

  async show(hotel: Hotel): Promise<void> {
    this.hotel = hotel
    const prices = await loadSettlePrices(this.box, hotel, () => this.show(hotel))
    // Another company may have been chosen meanwhile.
    if (!prices || this.hotel !== hotel) return
    const { before } = this
    this.edit = before?.cusComId === hotel.cusComId ? before.edit : unedited({})
    this.take(prices)
  }

  /** Answers in words what somebody else has changed that was typed here, too. It is told before a save. */
  private take(prices: SettlePrice[], isTold = false): string[] {
    const now = Object.fromEntries(prices.map(({ roomType, price }) => [roomType, price]))
    const news = newsIn(this.edit, now).filter((type) => type in now && type in this.edit.typed)
    this.roomTypes = prices.map(({ roomType }) => roomType)
    this.edit = (isTold ? acceptNews : renew)(this.edit, now)
    this.draw()
    return news.map((type) => fact(type, now[type] || t('record.txtNone')))
  }

  private draw(): void {
    const { roomTypes, footer } = this
    const values = valuesOf(this.edit)
    footer.hidden = !roomTypes.length
    const type = (roomType: string) => (event: Event) => {
      const price = (event.target as HTMLInputElement).value.trim()
      this.edit = enter(this.edit, { [roomType]: price })
      this.unsaved.keep()
    }
    const row = (roomType: string) =>
      html`<label class="row">
        <span>${roomType}</span>
        <input
          name="price"
          inputmode="decimal"
          validateType="amount"
          autocomplete="off"
          placeholder=${text('phPrice')}
          .value=${live(values[roomType] ?? '')}
          @input=${type(roomType)}
        />
      </label>`
    render(
      roomTypes.length
        ? html`<section class="card">
            <div class="row muted"><span>${text('thRoomType')}</span><span>${text('thPrice')}</span></div>
            ${roomTypes.map(row)}
          </section>`
        : stateBox('empty'),
      this.box,
    )
  }

  private save = async (): Promise<void> => {
    const { hotel, box } = this
    if (!hotel) return
    const saved = await save({
      url: '/ota/otaRoomPrice/ajax/saveOrUpdate',
      contentType: 'application/json',
      button: 'btnSave',
      form: box,
      hears: (news) => {
        this.edit = hear(this.edit, news)
      },
      isAsSeen: 'anyway',
      data: async () => {
        // All prices are sent, and somebody else may have changed some meanwhile.
        // Nobody can choose another hotel until they are here.
        const prices = await showProgress(loadSettlePrices(box, hotel, this.save))
        if (!prices) return undefined
        const news = this.take(prices, true)
        if (news.length) {
          await alert([t('record.msgChanged'), ...news])
          return undefined
        }
        const { comId, cusComId } = hotel
        const values = valuesOf(this.edit)
        return this.roomTypes.map((roomType) => ({
          cusComId,
          comId,
          roomType,
          price: values[roomType],
        }))
      },
    })
    if (!saved) return
    this.edit = unedited(valuesOf(this.edit))
    this.unsaved.keep()
    this.draw()
    await alert(t('common.msgSaveSuccess'))
  }
}

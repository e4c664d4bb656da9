import { alert, html, live, nothing, render, showProgress, stateBox } from '#kit'
import {
  byId,
  type Edit,
  enter,
  keepTyped,
  mayBeStored,
  mayLoseContent,
  renew,
  save,
  t,
  Unsaved,
  unedited,
  valuesOf,
} from '#runtime'
import { askSettlePrices, type Hotel, loadSettlePrices, type SettlePrice } from './settlePrices'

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

  /** What was typed stays; the rest is as the server has it. */
  private take(prices: SettlePrice[]): void {
    this.roomTypes = prices.map(({ roomType }) => roomType)
    const now = Object.fromEntries(prices.map(({ roomType, price }) => [roomType, price]))
    this.edit = renew(this.edit, now)
    this.draw()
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
    const url = '/ota/otaRoomPrice/ajax/saveOrUpdate'
    const saved = await save({
      url,
      contentType: 'application/json',
      button: 'btnSave',
      form: box,
      data: async () => {
        // All prices are sent, and somebody else may have changed some meanwhile. After a try without an answer the same
        // goes out again.
        const prices = !mayBeStored(url) && (await showProgress(askSettlePrices(hotel)))
        if (prices) this.take(prices)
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

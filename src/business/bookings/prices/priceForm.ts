import { alert, html, live, nothing, render, showProgress, stateBox } from '#kit'
import { byId, keepTyped, mayLoseContent, save, t, Unsaved } from '#runtime'
import { type Hotel, loadSettlePrices, type SettlePrice } from './settlePrices'

const text = (key: string) => t(`otaPrice.${key}`)

interface Draft {
  cusComId: number
  /** By type of room. */
  typed: Record<string, string>
}

/** The prices of one hotel at a time, to be typed. Its button to save them is there when they are. */
export class PriceForm {
  /** Whose prices stand there, or are on their way. */
  private hotel: Hotel | undefined
  private prices: SettlePrice[] = []
  private typed: Draft['typed'] = {}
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
    const { hotel, typed } = this
    return hotel && Object.keys(typed).length ? { cusComId: hotel.cusComId, typed } : undefined
  }

  /** Takes the prices away, unless the user wants to save them first. */
  async clear(): Promise<boolean> {
    if (!(await mayLoseContent())) return false
    this.hotel = undefined
    this.typed = {}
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
    this.prices = prices
    this.typed = this.before?.cusComId === hotel.cusComId ? this.before.typed : {}
    this.draw()
  }

  private draw(): void {
    const { prices, typed, footer } = this
    footer.hidden = !prices.length
    const type = (roomType: string) => (event: Event) => {
      typed[roomType] = (event.target as HTMLInputElement).value
      this.unsaved.keep()
    }
    const row = ({ roomType, price }: SettlePrice) =>
      html`<label class="row">
        <span>${roomType}</span>
        <input
          name="price"
          inputmode="decimal"
          validateType="amount"
          autocomplete="off"
          placeholder=${text('phPrice')}
          .value=${live(typed[roomType] ?? price)}
          @input=${type(roomType)}
        />
      </label>`
    render(
      prices.length
        ? html`<section class="card">
            <div class="row muted"><span>${text('thRoomType')}</span><span>${text('thPrice')}</span></div>
            ${prices.map(row)}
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
      data: async () => {
        // All prices are sent, and somebody else may have changed some that weren't typed here.
        // Nobody can choose another hotel meanwhile.
        const prices = await showProgress(loadSettlePrices(box, hotel, this.save))
        if (!prices) return undefined
        this.prices = prices
        this.draw()
        const { comId, cusComId } = hotel
        return prices.map(({ roomType, price }) => ({
          cusComId,
          comId,
          roomType,
          price: (this.typed[roomType] ?? price).trim(),
        }))
      },
    })
    if (!saved) return
    this.prices = this.prices.map(({ roomType, price }) => ({
      roomType,
      price: this.typed[roomType] ?? price,
    }))
    this.typed = {}
    this.unsaved.keep()
    this.draw()
    await alert(t('common.msgSaveSuccess'))
  }
}

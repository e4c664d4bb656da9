// How the devices look in the tray beside the phone.
import { html, nothing, render, type TemplateResult } from 'lit-html'
import { type LinenPile, linenPiles } from '../client'
import type { TrayPanel } from '../handheld/tray'
import { say } from '../texts'
import type { Pile } from './linen'
import type { PaperLine, Printed, Printer } from './printer'

interface LivePanel extends TrayPanel {
  redraw(): void
}

/**
 * Ties a template to the place that the tray gives it. Until draw has been called, redraw does
 * nothing, so devices may report changes before the tray shows them.
 */
function panel(title: string, content: () => TemplateResult): LivePanel {
  let place: HTMLElement | undefined
  const redraw = () => {
    if (place) render(content(), place)
  }
  return {
    title,
    draw(given) {
      place = given
      redraw()
    },
    redraw,
  }
}

const PIECES_EACH = 100

/** Linen to put under the readers: usual loads with one tap, or some of one pile. */
export function linenPanel(underReader: Pile): LivePanel {
  let piles: LinenPile[] = []
  /** Some of a pile is on its way. */
  let isLaying = false
  const load = async () => {
    piles = await linenPiles()
    drawn.redraw()
  }
  // Goes round the kinds, taking the code at position i from each, and passes over kinds that have
  // run out. Kinds with 3 and 1 codes and a count of 3 give the first of both, then the second of
  // the first kind.
  const some = ({ kinds }: Pick<LinenPile, 'kinds'>, count: number) => {
    // Some of each kind, as in a bag.
    const codes: string[] = []
    // Stops at the count, or as soon as no kind has a code at this position, so a small pile gives
    // fewer than asked.
    for (let i = 0; codes.length < count && kinds.some(({ chipCodes }) => chipCodes[i]); i++) {
      for (const { chipCodes } of kinds) if (chipCodes[i]) codes.push(chipCodes[i]!)
    }
    // The last round is always finished and may go past the count: three kinds and a count of 4
    // collect 6 codes, of which 4 stay.
    return codes.slice(0, count)
  }
  const layUsualLoad = async () => {
    await load()
    // Piles are recognised by the Chinese ending of their titles, whatever language the panel is
    // shown in.
    const inUse = piles.filter(({ title }) => title.endsWith('使用中')).slice(0, 3)
    underReader.lay(inUse.flatMap((each) => some(each, PIECES_EACH)))
  }
  /** Some of it has chips that nobody knows yet. */
  const layWashedLoad = async () => {
    await load()
    const washed = new Map<string, string[]>()
    for (const { productName, chipCodes } of piles
      .filter(({ title }) => title.endsWith('待洗'))
      .flatMap(({ kinds }) => kinds)) {
      // The same product from several piles becomes one kind, so that it gets one turn in each
      // round and not one for every pile.
      washed.set(productName, [...(washed.get(productName) ?? []), ...chipCodes])
    }
    // A map keeps the order of insertion, so the five kinds used below are the first five products
    // met in the list.
    const kinds = [...washed].map(([productName, chipCodes]) => ({ productName, chipCodes }))
    const unknown = piles.find(({ title }) => title === '没有登记的芯片')!
    underReader.lay([...some({ kinds: kinds.slice(0, 5) }, 300), ...some(unknown, 4)])
  }
  const layFrom = async (event: Event) => {
    event.preventDefault()
    const form = new FormData(event.target as HTMLFormElement)
    // The title is remembered, not the position: loading replaces the list, and the same number
    // could then mean another pile.
    const chosen = piles[Number(form.get('pile'))]?.title
    isLaying = true
    drawn.redraw()
    // Linen has moved, and unknown chips have become known.
    await load().finally(() => (isLaying = false))
    const pile = piles.find(({ title }) => title === chosen)
    // The pile may be gone from the new list, and then nothing is laid. An empty count field
    // becomes 0 and adds no codes.
    if (pile) underReader.lay(some(pile, Number(form.get('count'))))
    drawn.redraw()
  }
  const drawn = panel(
    say('Linen under the reader', '读卡器下的布草'),
    () => html`<div class="linen">
        <b>${underReader.codes.length}</b> ${say('pieces', '件')}
        <button class="btn btn-small" ?disabled=${!underReader.codes.length} @click=${() => underReader.clear()}>${say('Take away', '拿走')}</button>
      </div>
      <button class="btn btn-primary btn-wide" @click=${layUsualLoad}>${say('300 pieces of three hotels', '三家酒店的 300 件布草')}</button>
      <button class="btn btn-wide" @click=${layWashedLoad}>${say('300 washed pieces and 4 unknown', '洗好的 300 件布草和 4 个新芯片')}</button>
      <form class="device-line" @submit=${layFrom} @focusin=${() => piles.length || load()}>
        <select class="input" name="pile" aria-label=${say('From', '来自')}>
          ${piles.map(({ title }, i) => html`<option value=${i}>${title}</option>`)}
        </select>
        <input class="input" name="count" type="number" min="1" value="10" aria-label=${say('Pieces', '件数')} />
        <button class="btn btn-small" ?disabled=${isLaying}>${say('Add', '放上')}</button>
      </form>`,
  )
  // Other code can change the pile too, so the number of pieces follows the pile itself and not
  // the buttons here.
  underReader.onChange(drawn.redraw)
  // Nobody waits for this first load: the panel appears with an empty choice and is redrawn when
  // the piles arrive. It has to come after drawn is set, which load uses.
  load()
  return drawn
}

/** A device with its switch; `more` says what it is doing. */
export interface Shown {
  name: string
  isOn: boolean
  more?: () => TemplateResult | string
  toggle(): void
}

const readerTypes = [
  { value: 'A100', text: say('Sled over Bluetooth', '蓝牙扫描拍') },
  { value: 'Pda', text: say('Built into the handheld', '手持机内置') },
  { value: 'A100N', text: say('Sled driven by the app', '应用驱动的扫描拍') },
]

const RADIO_GAP = 5

export function readersPanel(
  type: { get(): string; set(type: string): void },
  devices: Shown[],
  standStill: (ms: number) => void,
) {
  // The setter decides what a new type entails; this panel only passes on the value and reads it
  // back through get when it draws.
  const choose = (event: Event) => type.set((event.target as HTMLSelectElement).value)
  const drawn = panel(
    say('Readers', '读卡器'),
    () => html`<label class="device-line">
        <span>${say('The app is made for', '应用适配')}</span>
        <select class="input" name="reader" @change=${choose}>
          ${readerTypes.map(({ value, text }) => html`<option value=${value} ?selected=${value === type.get()}>${text}</option>`)}
        </select>
      </label>
      ${devices.map((device) => drawDevice(device, () => drawn.redraw()))}
      <button class="btn btn-small" @click=${() => standStill(RADIO_GAP * 1000)}>
        ${say(`Let the radio stand still for ${RADIO_GAP} s`, `让蓝牙信号停顿 ${RADIO_GAP} 秒`)}
      </button>`,
  )
  return drawn
}

/**
 * Taking the device apart reads isOn once for each drawing, so a change shows only after a redraw.
 * It also means that toggle is called without its object and can't use "this".
 */
const drawDevice = ({ name, isOn, more, toggle }: Shown, redraw: () => void) => {
  const change = () => {
    toggle()
    redraw()
  }
  return html`<div class="device-line">
    <label><input type="checkbox" .checked=${isOn} @change=${change} /> ${name}</label>
    ${isOn && more ? more() : nothing}
  </div>`
}

/** Tall print is large print, pressed together. */
const drawPiece = ({ kind, text, width, height }: Printed) => {
  // For width 1 and height 2 the share is 0.5: letters of 2em in a box of 200% are pressed to half
  // their width, so they end up twice as high, normally wide, and the box fills the line again.
  const share = width / height
  const style = `display:block;width:${100 / share}%;font-size:${height}em;transform:scaleX(${share})`
  // Small print has 1 and 1, which makes 2, and needs no style.
  return html`<span class=${kind} style=${height + width > 2 ? style : nothing}>${text}</span>`
}

/**
 * The printer's alignment number is the index here; a number beyond 2 falls back to left.
 */
const alignments = ['left', 'center', 'right']
const drawReceipt = (lines: PaperLine[]) => html`<div class="paper">
  ${lines.map(({ align, pieces }) => html`<p style="text-align:${alignments[align] ?? 'left'}">${pieces.map(drawPiece)}</p>`)}
</div>`

export function paperPanel(printer: Printer, shown: Shown): LivePanel {
  const drawn = panel(say('Receipt printer', '小票打印机'), () => {
    // Filtering drops the empty receipt that waits after a cut, and makes a copy, so that
    // reversing it to show the latest first leaves the printer's own order alone.
    const receipts = printer.receipts.filter((lines) => lines.length).reverse()
    return html`${drawDevice(shown, () => drawn.redraw())}
      ${receipts.length ? receipts.map(drawReceipt) : html`<p>${say('No paper has come out yet.', '还没有打印小票。')}</p>`}`
  })
  return drawn
}

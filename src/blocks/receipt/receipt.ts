// Paper receipts: their common form, and the printer with the dialog in which it is chosen.
import { BlePrinterTool, type FoundDevice, type PrintLine } from '#devices'
import { appRuntime } from '#host'
import { alert, html, openSheet, render } from '#kit'
import { getLoginInfo, keepWithPage, keptWithPage, onLeave, t, updateLoginInfo } from '#runtime'

export interface Receipt {
  title: string
  customer: string
  /** The customer's name as large as the title. */
  largeCustomer?: boolean
  /** With its label, as in "时间：2024-05-31 08:30:00". */
  time: string
  /** Gives the quantities a column of their own, with a heading above. */
  inColumns?: boolean
  products: { name: string; qty: number }[]
  /** The labels of the sum and of the place for a signature. */
  total?: string
  sign?: string
}

const RULE = '-'.repeat(25)
/** Leaves room to sign and to tear off. */
const ROOM = '\r\n'.repeat(5)

export function receiptLines(receipt: Receipt): PrintLine[] {
  const { title, customer, largeCustomer, time, inColumns, products } = receipt
  const { total = t('receipt.total', '合计：'), sign = t('receipt.sign', '签字：') } = receipt
  const small = (text: string): PrintLine => ({ text, fontSize: 8 })
  const gap = inColumns ? '\t\t' : '  '
  return [
    { text: title, fontSize: 9, align: 0 },
    small(RULE),
    { text: customer, fontSize: largeCustomer ? 9 : 8 },
    small(time),
    small(RULE),
    ...(inColumns ? [small(t('common.thProduct') + gap + t('common.thQty'))] : []),
    ...products.map(({ name, qty }) => small(`${name}${gap}${qty}`)),
    small(total + products.reduce((sum, { qty }) => sum + qty, 0)),
    small(RULE),
    small(sign + ROOM),
  ]
}

interface PrinterOptions {
  /** It prints after each save, without a tap on its button. */
  isAutomatic?: boolean
}

/** The user was asked for a printer in place of one that is off. */
const WAS_ASKED = 'printerWasAskedFor'

export class ReceiptPrinter {
  private readonly devices: FoundDevice[] = []
  private chosen = ''
  private redraw = () => {}
  private readonly tool = new BlePrinterTool({
    add: (device) => {
      if (this.devices.some(({ address }) => address === device.address)) return
      this.devices.push(device)
      this.redraw()
    },
    clear: () => {
      this.devices.length = 0
      this.redraw()
    },
  })

  constructor(private readonly options: PrinterOptions = {}) {
    onLeave(() => this.close())
  }

  /** The address of the printer used last; without one the user chooses it first. Nothing when they leave that. */
  async known(): Promise<string | undefined> {
    return getLoginInfo().printAddr || this.choose()
  }

  /**
   * Prints receipts one after the other. Without a printer the user chooses one first, and once another where it can't be
   * reached: one that is off all day isn't asked about at each customer's. Answers whether all are printed.
   */
  async print(...receipts: PrintLine[][]): Promise<boolean> {
    if (!this.options.isAutomatic) keepWithPage(WAS_ASKED, undefined)
    for (const receipt of receipts) {
      let address = await this.known()
      while (address && !(await this.tool.print(address, receipt))) {
        address = keptWithPage(WAS_ASKED) ? undefined : await this.choose()
        keepWithPage(WAS_ASKED, true)
      }
      if (!address) return false
      keepWithPage(WAS_ASKED, undefined)
    }
    return true
  }

  /** Opens the printer dialog; the address chosen there is remembered. Nothing when the user leaves it. */
  choose(): Promise<string | undefined> {
    this.chosen = getLoginInfo().printAddr ?? ''
    return new Promise((resolve) => {
      const end = (address?: string) => {
        this.redraw = () => {}
        stopWatching?.()
        resolve(address)
      }
      const save = () => {
        if (!this.devices.some(({ address }) => address === this.chosen)) {
          alert(t('common.msgNoPrinter'))
          return
        }
        updateLoginInfo({ printAddr: this.chosen })
        sheet.close()
        end(this.chosen)
      }
      const sheet = openSheet(html``, {
        title: t('receipt.choosePrinter', '选择打印机'),
        onClose: () => end(),
      })
      this.redraw = () => render(this.draw(save), sheet.element)
      this.redraw()
      this.tool.getConnectedDevices()
      const stopWatching = appRuntime()?.bluetoothSerial.onStateChange((state) => {
        if (state === 'STATE_ON') this.tool.getConnectedDevices()
      })
    })
  }

  private draw(save: () => void) {
    const choice = ({ name, address }: FoundDevice) => html`<label class="list-item">
      <input
        type="radio"
        name="printerName"
        value=${address}
        .checked=${address === this.chosen}
        @change=${() => {
          this.chosen = address
        }}
      />
      <span class="grow">${name}<p>${address}</p></span>
    </label>`
    return html`<div id="printerName" class="list">${this.devices.map(choice)}</div>
      <div class="actions">
        <button type="button" class="btn" id="btnScanPrinter" @click=${() => this.tool.searchDevices()}>
          ${t('receipt.scanPrinter', '扫描打印机')}
        </button>
        <button type="button" class="btn btn-primary" id="btnSavePrinter" @click=${save}>${t('common.btnOK')}</button>
      </div>`
  }

  /** Waits for receipts that are still on their way. */
  close(): Promise<void> {
    return this.tool.close()
  }
}

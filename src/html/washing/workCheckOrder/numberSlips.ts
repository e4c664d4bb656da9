// Slips that begin with the order's number as a QR code, so that a driver can scan it. They come from a printer that
// takes bare text.

import { FormSheet } from '#blocks/form'
import { printInSight } from '#blocks/receipt'
import { type AfterSave, linesOf, type PackedOrder } from '#business/dispatch/packing'
import { type FoundDevice, listOnce, SerialPrinter } from '#devices'
import { appRuntime } from '#host'
import { addToTitleBar, html, icon, toast } from '#kit'
import { onLeave, t } from '#runtime'

const text = (key: string) => t(`numberedPacks.${key}`)
const KEY = 'printerSetting'

interface Setting {
  devId: string
  devName: string
}

class NumberSlips {
  private readonly printer = new SerialPrinter()
  private answer: (isChosen: boolean) => void = () => {}
  private readonly settings = new FormSheet({
    id: 'menuPopover',
    title: text('btnSetPrinter'),
    fields: html`<div class="row">
      <label for="devList">${text('lblPrinter')}</label>
      <select id="devList" name="devList"><option value="">${text('optPrinter')}</option></select>
    </div>`,
    buttons: [
      {
        id: 'btnScanDevice',
        text: t('common.btnScanDevice'),
        tap: () => this.printer.discoveryNewDevice(),
      },
      { id: 'btnSaveSetting', text: t('common.btnOK'), tap: () => this.store() },
    ],
    onClose: () => this.answer(false),
  })

  constructor() {
    this.printer.init({
      discoveryDeviceCallback: this.offer,
      connExceptionCallback: () => toast(text('msgPrinterLost'), 'fail'),
    })
    const used: Setting | null = JSON.parse(localStorage.getItem(KEY) ?? 'null')
    if (used?.devId) {
      this.offer({ name: used.devName, address: used.devId })
      this.list.value = used.devId
      this.printer.connDevice(used.devId)
    }
    onLeave(() => this.printer.disConnDevice())
  }

  private get list(): HTMLSelectElement {
    return this.settings.form.querySelector('select')!
  }

  private readonly offer = ({ name, address }: FoundDevice): void => {
    listOnce(this.list, new Option(name, address))
  }

  /** Answers whether the user has chosen a printer; it may be off all the same. */
  choose = (): Promise<boolean> =>
    new Promise((resolve) => {
      this.answer = resolve
      this.settings.open()
    })

  private async store(): Promise<void> {
    const { value: devId = '', text: devName = '' } = this.list.selectedOptions[0] ?? {}
    if (!devId) return toast(text('optPrinter'))
    localStorage.setItem(KEY, JSON.stringify({ devId, devName } satisfies Setting))
    this.settings.close()
    await this.printer.connDevice(devId)
    this.answer(true)
  }

  private get isLinked(): boolean {
    return this.printer.state.readThreadState
  }

  /** Whether there is a printer; without one the user chooses it first. */
  known = async (): Promise<boolean> => !!this.list.value || this.choose()

  /** Until it is on paper, or the user leaves the choice of the printer. */
  async print(order: PackedOrder): Promise<void> {
    const { value } = this.list
    if (!this.isLinked && value) await this.printer.connDevice(value)
    while (!(this.isLinked && (await this.send(order)))) {
      if (!(await this.choose())) return
    }
  }

  private async send({ id, cusComName, packs }: PackedOrder): Promise<boolean> {
    const { printer } = this
    const lines = linesOf(packs).map(({ productName, qty }) => `${productName}  (${qty})`)
    if (id && !((await printer.sendQrCode(String(id))) && (await printer.sendData(`\n${id}\n`)))) {
      return false
    }
    return !!(await printer.sendData(`${[cusComName, ...lines].join('\n')}\n\n\n\n\n`))
  }
}

/** Nothing where there is no printer to reach. */
export function printsNumbers(): AfterSave | undefined {
  if (!appRuntime()) return undefined
  const slips = new NumberSlips()
  addToTitleBar(
    html`<button type="button" id="btnSetPrinter" aria-label=${text('btnSetPrinter')} @click=${slips.choose}>
      ${icon('printer')}
    </button>`,
  )
  return (order) => printInSight(slips, order)
}

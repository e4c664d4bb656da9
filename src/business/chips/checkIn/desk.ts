// The desktop reader at a packing table: it reads one pack after the other, and rests while one is saved.

import { FormSheet } from '#blocks/form'
import { BluetoothTool, type ChipDeviceOptions, DesktopDevice, listOnce } from '#devices'
import { addToTitleBar, alert, html, icon } from '#kit'
import { t } from '#runtime'

const KEY = 'checkOrderSetting'

interface Setting {
  devId: string
  devName: string
  /** Seconds from a save to the next reading, as typed. */
  readOrderInterval: string
}

const stored = (): Partial<Setting> => JSON.parse(localStorage.getItem(KEY) ?? '{}')

export class Desk {
  private reader: DesktopDevice | undefined
  private readonly settings = this.makeSettings()

  constructor() {
    addToTitleBar(
      html`<button type="button" id="btnSetting" aria-label=${t('chips.dlgDesk')} @click=${this.settings.open}>
        ${icon('settings')}
      </button>`,
    )
  }

  readonly device = (options: ChipDeviceOptions): DesktopDevice => {
    const reader = new DesktopDevice({
      ...options,
      onBeforeRead: () => options.onBeforeRead?.() !== false && this.isReady(),
    })
    this.reader = reader
    BluetoothTool().init({
      discoveryDeviceCallback: ({ name, address }) =>
        listOnce(this.list, new Option(name, address)),
    })
    // A pack that was here before the page was loaded again is put back first, and then waits for the user.
    queueMicrotask(() => this.list.value && !reader.list.codes.length && this.connect())
    return reader
  }

  /** The pack is stored: there is a moment to take it away, and the next one is read. One that wasn't waits for the user. */
  next(): void {
    const { readOrderInterval } = this.settings.values
    const seconds = readOrderInterval ? Number(readOrderInterval) : 3
    this.reader?.readOnIn(seconds * 1000)
  }

  // Its settings

  private get list(): HTMLSelectElement {
    return this.settings.form.querySelector('select')!
  }

  private isReady(): boolean {
    if (!this.list.value) this.settings.open()
    this.reader?.setDeviceId(this.list.value)
    return !!this.list.value
  }

  private connect(): void {
    this.reader?.setDeviceId(this.list.value)
    this.reader?.createConnection()
  }

  private makeSettings(): FormSheet {
    const { devId, devName = '', readOrderInterval = '3' } = stored()
    const connect = () => (this.list.value ? this.connect() : alert(t('reader.msgChooseDevice')))
    const store = () => {
      const { value = '', text = '' } = this.list.selectedOptions[0] ?? {}
      const setting: Setting = {
        devId: value,
        devName: value && text,
        readOrderInterval: sheet.values.readOrderInterval ?? '',
      }
      localStorage.setItem(KEY, JSON.stringify(setting))
      sheet.close()
    }
    const sheet = new FormSheet({
      id: 'menuPopover',
      title: t('chips.dlgDesk'),
      fields: html`<div class="row">
          <label for="devList">${t('common.lblDevice')}</label>
          <select id="devList" name="devList">
            <option value="">${t('common.optDevice')}</option>
            ${devId ? html`<option value=${devId} selected>${devName}</option>` : ''}
          </select>
        </div>
        <div class="row">
          <label for="readOrderInterval">${t('chips.lblInterval')}</label>
          <input
            id="readOrderInterval"
            name="readOrderInterval"
            inputmode="decimal"
            data-digits
            autocomplete="off"
            value=${readOrderInterval}
            placeholder=${t('chips.txtInterval')}
          />
        </div>`,
      buttons: [
        {
          id: 'btnScanDevice',
          text: t('common.btnScanDevice'),
          tap: () => BluetoothTool().discoveryNewDevice(),
        },
        { id: 'btnConnectDevice', text: t('chips.btnConnect'), tap: connect },
        { id: 'btnSaveSetting', text: t('common.btnOK'), tap: store },
      ],
    })
    return sheet
  }
}

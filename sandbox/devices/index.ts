// What lies around the simulated handheld: linen with chips, readers that see it, and a receipt printer.
import './devices.css'
import { html } from 'lit-html'
import { addNativeMethod } from '../handheld/bridge'
import { ask } from '../handheld/screen'
import { addDevice } from '../handheld/tray'
import { frontWindow } from '../handheld/windows'
import { say } from '../texts'
import { Chance } from '../world/chance'
import { Bluetooth, type LePeripheral, lifelike, type SerialPeripheral } from './bluetooth'
import { builtInReader } from './builtInReader'
import { DesktopReaderDevice } from './desktopReader'
import { Pile } from './linen'
import { Noise } from './noise'
import { linenPanel, paperPanel, readersPanel, type Shown } from './panels'
import { Printer } from './printer'
import { Sled } from './sled'

// The air in a laundry is not quite clean, and no code may suffer from it.
const noise = new Noise(new Chance(3), { split: 0.3, repeated: 0.02, garbled: 0.005 })

const pile = new Pile()
const sled = new Sled('C8:47:8C:11:22:01', 'A100-0417', noise)
const otherSled = new Sled('C8:47:8C:11:22:02', 'A100-0533', noise)
const desktop = new DesktopReaderDevice('00:1B:10:73:AD:08', 'UHF-Desk', pile, noise)
const printer = new Printer('66:22:B2:5E:C3:11', 'MPT-II', () => paper.redraw())

/** Somebody's wristband: it answers searches, and is no reader. */
const wristband: LePeripheral = {
  deviceId: 'E1:5A:02:9C:44:10',
  name: 'Band 7',
  services: ['0000FEE0-0000-1000-8000-00805F9B34FB'],
  characteristics: [],
  isOn: true,
  write() {},
  send: undefined,
}

/** Nobody has paired it yet, and it prints nothing. */
const speaker: SerialPeripheral = {
  address: '30:21:5B:0F:88:7C',
  name: 'Speaker',
  paired: false,
  isOn: true,
  link: () => ({ write() {}, close() {} }),
}

const classic = [desktop, printer, speaker]
const mayEnable = async () => {
  const buttons = [{ text: say('Switch on', '打开'), value: true, main: true }]
  const question = say('An app wants to switch Bluetooth on.', '应用想要打开蓝牙。')
  return !!(await ask(say('Bluetooth', '蓝牙'), question, buttons))
}
// Tests needn't wait for a sled that is off as long as people have to.
const timing = navigator.webdriver ? { ...lifelike, giveUp: lifelike.connect } : lifelike
const bluetooth = new Bluetooth([wristband, sled, otherSled], classic, mayEnable, timing)

/** The reader that the installed app is made for. */
let chipDeviceType = new URLSearchParams(location.search).get('reader') ?? 'A100'

const shown = (device: LePeripheral | SerialPeripheral, more?: Shown['more']): Shown => ({
  name: device.name!,
  get isOn() {
    return device.isOn
  },
  more,
  toggle() {
    device.isOn = !device.isOn
    if (!device.isOn) bluetooth.lose(device)
  },
})

const runDown = (each: Sled) => {
  each.runDown()
  bluetooth.lose(each)
}

const drawSled = (each: Sled) => () =>
  html`<span>${each.codes.length} ${say('codes', '个标签')}</span>
    <button class="btn btn-small" @click=${() => each.pullTrigger(pile)}>${say('Read', '扣扳机')}</button>
    <button class="btn btn-small" @click=${() => each.clear()}>${say('Clear', '清空')}</button>
    <button class="btn btn-small" @click=${() => runDown(each)}>${say('Battery dies', '没电')}</button>`

const paper = paperPanel(printer, shown(printer))
const readers = readersPanel(
  {
    get: () => chipDeviceType,
    set(type) {
      chipDeviceType = type
      frontWindow()?.frame.contentWindow?.location.reload()
    },
  },
  [shown(sled, drawSled(sled)), shown(otherSled, drawSled(otherSled)), shown(desktop)],
  (ms) => bluetooth.standStill(ms),
)

/** Puts everything into the tray. Linen that comes under the readers is read by the first sled at once. */
export function layOutDevices(): void {
  for (const [name, method] of Object.entries(builtInReader(pile))) addNativeMethod(name, method)
  for (const panel of [linenPanel(pile), readers, paper]) addDevice(panel)
  pile.onChange(() => sled.pullTrigger(pile))
  for (const each of [sled, otherSled]) each.onChange = readers.redraw
}

/** What a page of the app gets of it. */
export const devicesFor = (page: Window) => ({
  bluetoothLe: bluetooth.lowEnergyFor(page),
  bluetoothSerial: bluetooth.serialFor(page),
  chipDeviceType,
})

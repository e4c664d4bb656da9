/*
 * Checks the bytes of receipts and QR codes, then runs `BlePrinterTool` against a simulated
 * Bluetooth with two printers. Each printer counts its links and writes, the runtime's toasts
 * gather in `said`, and the login record in `localStorage` shows which printer was remembered.
 * `beforeEach` sets the runtime before a test creates its tool, since the tool fetches its
 * Bluetooth on construction.
 */
import { beforeEach, expect, test } from 'vitest'
import { Bluetooth, type SerialPeripheral } from '../../sandbox/devices/bluetooth'
import { type PrintLine, qrCodeBytes, receiptBytes } from './escpos'
import { BlePrinterTool } from './printer'

const hex = (bytes: ArrayLike<number>) =>
  Array.from(bytes, (byte) => byte.toString(16).toUpperCase().padStart(2, '0')).join(' ')
/**
 * Closes every receipt, even one without lines.
 */
const END = '1B 69 1D 4C 1F 00 1B 40'

// A `fontSize` of 8 appears as 08 in the third byte, and without one it is 0E; `align` 1 appears
// as 01. Text ends with 0D 0A, a barcode doesn't. The basket emoji becomes a single 3F because
// `toGbk` walks whole characters, not UTF-16 halves.
test.each<[string, PrintLine[], string]>([
  ['nothing', [], ''],
  [
    'a total',
    [{ text: '合计：12', fontSize: 8 }],
    '1D 21 08 1B 61 00 BA CF BC C6 A3 BA 31 32 0D 0A ',
  ],
  ['a centred line of usual size', [{ text: 'A', align: 1 }], '1D 21 0E 1B 61 01 41 0D 0A '],
  [
    'a barcode',
    [{ text: '690111111111', fontSize: 8, type: 'barcode' }],
    '1D 21 08 1B 61 00 1D 6B 41 05 0B 0C 03 06 17 ',
  ],
  ['what GBK lacks', [{ text: '🧺é', fontSize: 8 }], '1D 21 08 1B 61 00 3F A8 A6 0D 0A '],
  ['a wide space', [{ text: '　', fontSize: 8 }], '1D 21 08 1B 61 00 A1 A1 0D 0A '],
])('a receipt of %s', (_, lines, bytes) => {
  expect(hex(receiptBytes(lines))).toBe(bytes + END)
})

test('a QR code is stored with its length and drawn', () => {
  expect(hex(qrCodeBytes('690111111'))).toBe(
    '1D 28 6B 04 00 31 41 32 00 1D 28 6B 03 00 31 43 08 1D 28 6B 03 00 31 45 31 ' +
      '1D 28 6B 0C 00 31 50 30 36 39 30 31 31 31 31 31 31 1D 28 6B 03 00 31 51 30',
  )
  // The length counts three bytes besides the text, low byte first: 9 + 3 gives 0C 00, and 253 + 3
  // = 256 gives 00 01. The commands before it take 9 + 8 + 8 = 25 bytes, where the slice starts.
  expect(hex(qrCodeBytes('0'.repeat(253)).slice(25, 30))).toBe('1D 28 6B 00 01')
})

class Printer implements SerialPeripheral {
  paired = true
  isOn = true
  links = 0
  /**
   * Holds the size of each write, so its length is the number of receipts written.
   */
  printed: number[] = []
  constructor(
    readonly name: string,
    readonly address: string,
  ) {}
  link() {
    this.links++
    return { write: (bytes: Uint8Array) => this.printed.push(bytes.length), close() {} }
  }
}

const said: string[] = []
let printers: Printer[]
let bluetooth: Bluetooth
beforeEach(() => {
  localStorage.clear()
  said.length = 0
  printers = [new Printer('P1', '1'), new Printer('P2', '2')]
  bluetooth = new Bluetooth([], printers, undefined, {
    hop: 1,
    connect: 1,
    giveUp: 1,
    find: 1,
    search: 10,
  })
  document.body.innerHTML = '<select id="printerName"></select>'
  window.appRuntime = {
    bluetoothSerial: bluetooth.serialFor(),
    notices: {
      toast: (text: string) => said.push(text),
      waiting: () => ({ setTitle() {}, close() {} }),
    },
  } as never
})

const printAddr = () => JSON.parse(localStorage.getItem('loginInfo') ?? '{}').printAddr
const line = [{ text: 'A' }]

// Nothing is awaited until `close`, which queues behind all three. The second receipt reuses the
// first one's link; the third drops it and links to printer 2, which is then the one remembered.
test('receipts queue on one link; another printer gets its own, and closing waits', async () => {
  const tool = new BlePrinterTool('printerName')
  const order: string[] = []
  tool.print('1', line, () => order.push('first'))
  tool.print('1', line, () => order.push('second'))
  tool.print('2', line, () => order.push('other'))
  await tool.close()
  expect(order).toEqual(['first', 'second', 'other'])
  expect(printers.map(({ links, printed }) => [links, printed.length])).toEqual([
    [1, 2],
    [1, 1],
  ])
  expect(printAddr()).toBe('2')
})

test('a printer that is off is told, and neither remembered nor counted as done', async () => {
  printers[0]!.isOn = false
  const tool = new BlePrinterTool('printerName')
  // Not awaited yet: `printNow` waits for the alert, which the test has to dismiss first.
  const printing = tool.print('1', line, () => said.push('done'))
  await expect
    .poll(() => document.querySelector('.weui-dialog')?.textContent)
    .toContain('连接打印机出错')
  document.querySelector<HTMLElement>('.weui-dialog__btn')!.click()
  expect(await printing).toBe(false)
  expect(await tool.print('', line)).toBe(false)
  expect(said).toEqual(['请选择蓝牙打印机'])
  // The address is stored only after a connection succeeds.
  expect(printAddr()).toBeUndefined()
})

// `linkTo` replaces a link that is no longer connected; if a reused one fails only on writing,
// `printNow` drops it and tries again. Either way there are two links and no alert.
test('a printer that slept since the last receipt is linked again', async () => {
  const tool = new BlePrinterTool('printerName')
  await tool.print('1', line)
  bluetooth.lose(printers[0]!)
  expect(await tool.print('1', line)).toBe(true)
  expect(printers[0]!.links).toBe(2)
})

test('the list holds each printer once, and a search begins it anew', async () => {
  const tool = new BlePrinterTool('printerName')
  const list = document.querySelector('select')!
  const entries = () => [...list.options].map(({ value }) => value)
  tool.getConnectedDevices()
  tool.getConnectedDevices()
  expect(entries()).toEqual(['1', '2'])
  printers[1]!.isOn = false
  await tool.searchDevices()
  expect(entries()).toEqual(['1'])
  // With Bluetooth off, the search returns before it clears the list, so printer 1 stays.
  await bluetooth.switch(false)
  await tool.searchDevices()
  expect(said).toEqual(['请先打开蓝牙'])
  expect(entries()).toEqual(['1'])
})

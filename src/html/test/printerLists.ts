// Two lists of printers: a tap on one that isn't paired pairs it, a tap on a paired one prints a test on it.
import { toGbk } from '#devices'
import { appRuntime, SERIAL_PORT, type SerialDevice, type SerialLink } from '#host'
import { alert, html, render } from '#kit'
import { byId, onLeave, wait } from '#runtime'

interface PrinterLists {
  /** What stands above the list of other devices, and above that of the paired ones. */
  captions: [string, string]
  /** Runs around a search; answers what ends it. */
  onSearch(): () => void
  pair(device: SerialDevice): void
  print(address: string): void
}

interface Lists {
  /** With an address, the device is asked to pair once the search finds it. */
  search(address?: string): void
}

export const testText = toGbk('测试打印\r\n')
const tell = (text: string) => appRuntime()?.notices.toast(text)

export function openPrinterLists({ captions, onSearch, pair, print }: PrinterLists): Lists {
  const bluetooth = appRuntime()?.bluetoothSerial
  let devices: SerialDevice[] = []
  const lists: Lists = {
    search(address) {
      if (!bluetooth?.enabled) {
        tell('请先打开蓝牙')
        return
      }
      devices = []
      draw()
      const end = onSearch()
      const cancel = bluetooth.discover(async (found) => {
        if (devices.some((each) => each.address === found.address)) return
        const device = { ...found }
        devices.push(device)
        draw()
        if (device.paired || device.address !== address) return
        device.paired = await bluetooth.pair(address)
        draw()
      }, end)
      onLeave(cancel)
    },
  }
  const list = (id: string, paired: boolean, tap: (device: SerialDevice) => void) =>
    html`<div class="list" id=${id}>
      ${devices
        .filter((device) => device.paired === paired)
        .map(
          (device) =>
            html`<button type="button" class="list-item" id=${device.address} @click=${() => tap(device)}>
              ${device.name}
            </button>`,
        )}
    </div>`
  function draw(): void {
    render(
      html`<section class="card">
          <h3>${captions[0]}</h3>
          ${list('list1', false, (device) => pair(device))}
        </section>
        <section class="card">
          <h3>${captions[1]}</h3>
          ${list('list2', true, ({ address }) => print(address))}
        </section>`,
      byId('lists'),
    )
  }
  draw()
  return lists
}

/** Links a printer for its first bytes; nothing, and a message, when it can't be reached. */
export async function linkPrinter(address: string): Promise<SerialLink | undefined> {
  try {
    const link = await appRuntime()!.bluetoothSerial.connect(address, {
      service: SERIAL_PORT,
      secure: false,
    })
    await wait(100)
    if (link.connected) return link
    tell('请连接打印机')
  } catch {
    alert('连接超时')
  }
}

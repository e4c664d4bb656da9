// Tries a sled on a serial link: starts it and shows the bytes it sends, as they are.
import { type FoundDevice, SerialTool, type SerialToolOptions } from '#devices'
import { appRuntime } from '#host'
import { openSerialTest } from './serialTest'

interface ProbeOptions extends SerialToolOptions<number[]> {
  /** Parts of names, joined by commas: a search reports only devices whose name holds one. */
  deviceNames?: string
}

const tell = (text: string) => appRuntime()?.notices.toast(text)

class SerialProbe extends SerialTool<number[], ProbeOptions> {
  constructor() {
    super({
      secure: false,
      startCommand: '5A0001021000050000000101f487',
      linked: '连接成功',
      holdsUp: false,
      tell,
    })
  }

  protected receive(bytes: Uint8Array): void {
    this.options.readDataCallback?.([...bytes])
  }

  protected override isWanted({ name }: FoundDevice): boolean {
    const parts = this.options.deviceNames?.split(',')
    return !!name && (!parts || parts.some((part) => name.includes(part)))
  }

  override getPairedDevices(): FoundDevice[] {
    if (this.getBluetoothStatus()) return super.getPairedDevices()
    tell('蓝牙未开启')
    return []
  }
}

/** More bytes than these make room for the next. */
const KEPT = 200

export function openSerialProbe(deviceNames?: string): void {
  const tool = new SerialProbe()
  tool.init({ deviceNames })
  let received: number[] = []
  openSerialTest({
    tool,
    receive: (bytes) => {
      received = received.length >= KEPT ? bytes : [...received, ...bytes]
    },
    clear: () => {
      received = []
    },
    bytes: () => received.join(' '),
    text: () => String.fromCharCode(...received),
  })
}

// The desktop reader: it reads without pause and reports every tag it sees many times a second.
import { appRuntime } from '#host'
import { t } from '#runtime'
import { CodeList } from './codeList'
import { chipCode, FrameCutter } from './frames'
import { type SerialManner, SerialTool } from './serialTool'

export const desktopCommand = {
  start: '5A0001021000050000000F01D788',
  stop: '5A000102FF0000885A',
}

/** A chip that is out of sight for so long was taken away. */
const AWAY = 3000

/** Hands each chip code over once, until the codes are cleared. */
export class DesktopReader extends SerialTool<string> {
  list = new CodeList()
  private frames = new FrameCutter()

  constructor(manner: Partial<SerialManner> = {}) {
    super({
      secure: true,
      startCommand: desktopCommand.start,
      linked: t('serial.reading', '读取数据成功'),
      holdsUp: true,
      tell: (text) => appRuntime()?.notices.toast(text),
      ...manner,
    })
  }

  protected override begin(): void {
    this.frames = new FrameCutter()
    this.list.renewSaved()
  }

  /** From now on it sees nothing: what lies there may still do so when it looks again. */
  rest(): void {
    this.list.forgetSaved(Date.now() - AWAY)
  }

  /** Has it report what it sees, over a link that is up. */
  startRead(): Promise<boolean | undefined> {
    this.list.renewSaved()
    return this.sendData(desktopCommand.start)
  }

  protected receive(bytes: Uint8Array): void {
    for (const data of this.frames.take(bytes)) {
      const code = chipCode(data)
      if (!code) continue
      if (this.list.add(code, Date.now() - AWAY)) this.options.readDataCallback?.(code)
    }
  }

  /** What was read before is neither told nor finished any more. */
  clearTags(): void {
    this.list.clear()
    this.skip()
  }
}

let bluetoothToolInstance: DesktopReader | undefined

/** The desktop reader of this page: every call answers the same. */
export function BluetoothTool(): DesktopReader {
  return (bluetoothToolInstance ??= new DesktopReader())
}

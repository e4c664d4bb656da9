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
  /** Since when it tells what it sees. */
  private looksSince = 0
  /** What `gone` was when it last went to rest. */
  private goneBefore = 0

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
    this.looksSince = Date.now()
  }

  /** Saved chips that were last seen before this time aren't there any more. */
  private get gone(): number {
    const gone = Date.now() - AWAY
    return this.looksSince > gone ? this.goneBefore : gone
  }

  /** From now on it sees nothing: what lies there may still do so when it looks again. */
  rest(): void {
    this.goneBefore = this.gone
  }

  /** Has it report what it sees, over a link that is up. */
  startRead(): Promise<boolean | undefined> {
    this.looksSince = Date.now()
    return this.sendData(desktopCommand.start)
  }

  protected receive(bytes: Uint8Array): void {
    for (const data of this.frames.take(bytes)) {
      const code = chipCode(data)
      if (!code) continue
      if (this.list.add(code, this.gone)) this.options.readDataCallback?.(code)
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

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

/** Hands each chip code over once, until the codes are cleared. */
export class DesktopReader extends SerialTool<string> {
  private frames = new FrameCutter()
  private readonly readChips = new CodeList()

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
  }

  protected receive(bytes: Uint8Array): void {
    for (const data of this.frames.take(bytes)) {
      const code = chipCode(data)
      if (code && this.readChips.add(code)) this.options.readDataCallback?.(code)
    }
  }

  /** What was read before is neither told nor finished any more. */
  clearTags(): void {
    this.readChips.clear()
    this.skip()
  }
}

let bluetoothToolInstance: DesktopReader | undefined

/** The desktop reader of this page: every call answers the same. */
export function BluetoothTool(): DesktopReader {
  return (bluetoothToolInstance ??= new DesktopReader())
}

// A printer that takes bare text: what a screen sends is on paper at once, without a receipt around it.
import { appRuntime } from '#host'
import { t } from '#runtime'
import { qrCodeBytes } from './escpos'
import { toGbk } from './gbk'
import { SerialTool } from './serialTool'

export class SerialPrinter extends SerialTool<never> {
  constructor() {
    super({
      secure: false,
      linked: t('serial.connected', '连接成功'),
      holdsUp: true,
      tell: (text) => appRuntime()?.notices.toast(text),
    })
  }

  protected receive(): void {}

  /** Text as it is; a line feed ends a line. */
  override sendData(text: string): Promise<boolean | undefined> {
    return this.sendBytes(Uint8Array.from(toGbk(text)))
  }

  sendQrCode(text: string): Promise<boolean | undefined> {
    return this.sendBytes(qrCodeBytes(text))
  }
}

// What the user reads when a step with the sled fails.
import type { BluetoothFault } from '#host'
import { alert, toast } from '#kit'
import { t } from '#runtime'

export type SledStep =
  | 'open'
  | 'search'
  | 'stopSearch'
  | 'close'
  | 'list'
  | 'query'
  | 'connect'
  | 'disconnect'
  | 'lookup'
  | 'notify'
  | 'read'
  | 'clear'

export interface SledFault extends BluetoothFault {
  step?: SledStep
}

/** The link was closed, or another sled chosen, before it was up. Whoever did that needs no message. */
export class LinkClosed extends Error {}

export class NoSled extends Error implements BluetoothFault {
  code = 0
  constructor() {
    super(t('reader.chooseDevice', '请选择扫描设备'))
  }
}

/** Takes what fails to the screen, or to the user when the screen has no ear for it. */
export class SledFaults {
  constructor(private readonly screen: { onError?(fault: BluetoothFault): void }) {}

  /** Runs a step and reports it when it fails. */
  async done(step: SledStep, run: () => Promise<unknown>): Promise<boolean> {
    try {
      await run()
      return true
    } catch (fault) {
      this.report(step, fault as SledFault)
      return false
    }
  }

  report(step: SledStep, fault: SledFault | LinkClosed): void {
    if (fault instanceof LinkClosed) return
    const { toScreen, own } = faultTexts(fault.step ?? step, fault)
    if (this.screen.onError) {
      const message = fault instanceof NoSled ? fault.message : toScreen
      this.screen.onError({ code: fault.code, message })
    } else if (fault instanceof NoSled) {
      alert(t('reader.noDevice', '没有可用设备！'))
    } else if (own) {
      toast(own)
    }
  }
}

/**
 * `toScreen` goes to the screen's `onError`; `own` is shown when the screen has none, and is empty where a failure
 * changes nothing for the user.
 */
function faultTexts(step: SledStep, { code, message }: BluetoothFault) {
  const texts: Record<SledStep, [toScreen: string, own: string]> = {
    open: [
      t('reader.openFailed', '打开蓝牙失败, '),
      t('reader.openError', '打开蓝牙失败: ') + JSON.stringify({ code, message }),
    ],
    search: [
      t('reader.searchFailed', '搜索蓝牙设备失败, '),
      t('reader.searchError', '搜索蓝牙出错，错误代码：') + code,
    ],
    stopSearch: [
      t('reader.stopSearchFailed', '停止搜索蓝牙失败, '),
      t('reader.stopSearchError', '停止搜索蓝牙出错，错误代码：') + code,
    ],
    close: [t('reader.closeFailed', '关闭蓝牙失败, '), ''],
    list: [
      t('reader.listFailed', '获取蓝牙设备失败, '),
      t('reader.listError', '获取蓝牙设备出错，错误代码：') + code,
    ],
    query: [
      t('reader.connectFailed', '连接设备失败, '),
      t('reader.connectFailed', '连接设备失败, ') + message,
    ],
    connect: ['', t('reader.connectFailed', '连接设备失败, ') + message],
    disconnect: [t('reader.disconnectFailed', '断开蓝牙失败, '), ''],
    lookup: [
      t('reader.lookupFailed', '获取设备特征码失败, '),
      t('reader.lookupError', '获取设备特征码出错，错误代码：') + code,
    ],
    notify: ['', `${t('reader.readError', '向设备获取数据出错，错误代码：')}${code}，${message}`],
    read: ['', `${t('reader.readError', '向设备获取数据出错，错误代码：')}${code}，${message}`],
    clear: ['', t('reader.clearError', '清空标签出错，错误代码：') + code],
  }
  const [before, own] = texts[step]
  return { toScreen: before + message, own }
}

// What the user reads when a step with the sled fails.
import type { BluetoothFault } from '#host'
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
  | 'stop'
  | 'clear'

export interface SledFault extends BluetoothFault {
  step?: SledStep
}

/**
 * `toScreen` goes to the screen's `onError`; `own` is shown when the screen has none, and is empty where a failure
 * changes nothing for the user.
 */
export function faultTexts(step: SledStep, { code, message }: BluetoothFault) {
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
    stop: ['', ''],
    clear: ['', t('reader.clearError', '清空标签出错，错误代码：') + code],
  }
  const [before, own] = texts[step]
  return { toScreen: before + message, own }
}

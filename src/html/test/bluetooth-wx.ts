// Tries WeChat's interface for hardware: opens its device library and looks for a bound device.
import { configureWeixin, type Weixin, type WeixinTicket } from '#host'
import { alert } from '#kit'
import { ajax, byId, initWindowReady, isOk, isWeiXin } from '#runtime'
import './test.css'

/**
 * The functions that the page asks WeChat to allow, handed over whole when the script is
 * configured. A name called below has to stand here as well.
 */
const functions = [
  'openWXDeviceLib',
  'closeWXDeviceLib',
  'getWXDeviceInfos',
  'getWXDeviceBindTicket',
  'getWXDeviceUnbindTicket',
  'startScanWXDevice',
  'stopScanWXDevice',
  'connectWXDevice',
  'disconnectWXDevice',
  'sendDataToWXDevice',
  'onWXDeviceBindStateChange',
  'onWXDeviceStateChange',
  'onScanWXDeviceResult',
  'onReceiveDataFromWXDevice',
  'onWXDeviceBluetoothStateChange',
]

/** What the script offers for functions that have no method of their own. */
interface Devices {
  invoke(name: string, options: object, answer: (result: DeviceAnswer) => void): void
  on(name: string, handler: (event: { base64Data?: string }) => void): void
}

/**
 * The message comes under either of two spellings, so readers have to look at both. Every field is
 * optional.
 */
interface DeviceAnswer {
  err_msg?: string
  errMsg?: string
  bluetoothState?: 'on' | 'off' | 'unauthorized'
  deviceInfos?: { deviceId: string; state: string }[]
}

/**
 * Works for outputs and text areas alike, since both show what is put in `value`. Each call
 * replaces the earlier text, so the log holds only the latest entry.
 */
const show = (id: 'device' | 'status' | 'log', text: string) => {
  const element = byId<HTMLOutputElement | HTMLTextAreaElement>(id)
  element.value = text
}

initWindowReady({ plusReady })

async function plusReady(): Promise<void> {
  // Elsewhere nobody ever answers.
  if (!isWeiXin()) return show('status', '只能在微信中使用')
  // WeChat signs a page's address without the part after `#`, so that part is cut off before the
  // server is asked for the ticket.
  const answer = await ajax<WeixinTicket>({
    url: '/wx/ajax/loadJsapi',
    data: { url: location.href.split('#')[0], showQrCode: 0 },
  })
  // Without a usable ticket the set-up ends here, and the button stays without a function.
  if (!answer || !isOk(answer)) return
  let weixin: Weixin
  try {
    weixin = await configureWeixin(answer.data, functions)
  } catch (error) {
    // A refusal from WeChat carries `errMsg`; anything else that was thrown is shown as text.
    alert(`调用微信jsapi返回的状态:${(error as DeviceAnswer).errMsg ?? error}`)
    return
  }
  alert('初始化库结束')
  // The type `Weixin` doesn't describe these two general methods, hence the detour through
  // `unknown`.
  const devices = weixin as unknown as Devices
  // Wired last, so a tap can't reach the library before it is configured.
  byId('btnDevice').onclick = () => openLibrary(devices)
}

function openLibrary(devices: Devices): void {
  devices.invoke('openWXDeviceLib', {}, (result) => {
    show('log', `打开设备返回：${JSON.stringify(result)}`)
    // `openWXDeviceLib:ok` passes and `openWXDeviceLib:fail` doesn't. An answer without any
    // message becomes an empty string and counts as failed.
    if (!/:ok$/.test(result.err_msg ?? result.errMsg ?? '')) {
      show('status', '1.微信蓝牙打开失败')
      alert('亲,请授权微信蓝牙功能并打开蓝牙！', { title: '微信蓝牙状态' })
    } else if (result.bluetoothState === 'off') {
      alert('亲,使用前请先打开手机蓝牙！', { title: '太着急啦' })
    } else if (result.bluetoothState === 'unauthorized') {
      show('status', '1.请授权蓝牙功能')
      alert('亲,请授权微信蓝牙功能并打开蓝牙！', { title: '出错啦' })
    } else {
      // Says that no device was found before the search starts; `findDevice` replaces it only when
      // one is connected.
      show('status', '1.蓝牙已打开,未找到设备')
      findDevice(devices)
    }
  })
}

function findDevice(devices: Devices): void {
  // Registered before the devices are asked for, so that data sent early is shown too.
  devices.on('onReceiveDataFromWXDevice', ({ base64Data }) =>
    show('log', `接收的数据-->${base64Data}`),
  )
  // An answer without a list counts as an empty one, and then the earlier status stays.
  devices.invoke('getWXDeviceInfos', {}, ({ deviceInfos = [] }) => {
    const device = deviceInfos.find(({ state }) => state === 'connected')
    if (!device) return
    show('device', device.deviceId)
    show('status', '2.设备已成功连接')
  })
}

// Tries a sled without the driver: collects what it sends by itself, and logs every step.
import { rememberedSled, rememberSled, type Sled } from '#devices'
import { appRuntime, type BluetoothFault } from '#host'
import { alert, html, render } from '#kit'
import { byId, onLeave, wait } from '#runtime'
import { CollectedTags } from './collectedTags'
import './test.css'

/**
 * Milliseconds that a search runs before its results are fetched.
 */
const SEARCH = 10_000
/**
 * Milliseconds of rest after linking, before the characteristics are asked for, and at the start
 * before a remembered sled is linked.
 */
const SETTLE = 1000
const LINES_KEPT = 500

/** `showsTags` gives the codes a place of their own; without it they go into the log. */
export function openSledTest({ showsTags }: { showsTags: boolean }): void {
  const ble = appRuntime()?.bluetoothLe
  const tags = new CollectedTags()
  // The sled of the last time, if one was remembered. It is listed at once, so it can be seen and
  // chosen without a search.
  let current = rememberedSled()
  let sleds: Partial<Sled>[] = current.deviceId ? [current] : []
  let lines: string[] = []

  const log = (text: string) => {
    // A text with line breaks counts as several lines. Beyond 500 the oldest are dropped.
    lines = [...lines, ...text.split('\n')].slice(-LINES_KEPT)
    draw()
  }
  /** Runs a step and logs how it went. */
  async function step(name: string, run: () => Promise<unknown>): Promise<boolean> {
    // No failure leaves this function: it becomes a line in the log and the answer `false`.
    // Callers must look at that answer if their next step depends on this one.
    try {
      await run()
      log(`${name}: ok`)
      return true
    } catch (error) {
      log(`${name}: ${JSON.stringify(error as BluetoothFault)}`)
      return false
    }
  }

  const openBluetoothAdapter = () => step('openBluetoothAdapter', () => ble!.openAdapter())
  // Without a current sled nothing is disconnected, yet the step still counts as done and is
  // logged as `ok`.
  const closeConnection = () =>
    step('closeConnection', async () => current.deviceId && ble!.disconnect(current.deviceId))

  async function startBluetoothDiscovery(): Promise<void> {
    // The callback for single finds is empty on purpose of the flow here: all devices are fetched
    // together after the wait.
    if (!(await step('startBluetoothDiscovery', () => ble!.startDiscovery(() => {})))) return
    await wait(SEARCH)
    await getBluetoothDevices()
  }

  async function getBluetoothDevices(): Promise<void> {
    await step('getBluetoothDevices', async () => {
      const found = await ble!.foundDevices()
      // Keeps only devices whose name contains `A100`, so nameless ones drop out, and takes the
      // first service of each as the one to talk to. The new list replaces the old one, a
      // remembered sled included.
      sleds = found
        .filter(({ name }) => name?.includes('A100'))
        .map(({ deviceId, name, services }) => ({
          deviceId,
          deviceName: name,
          serviceId: services[0],
        }))
    })
    if (!sleds[0]) return
    // A sled that is already current keeps its place, even if the search found others first. Only
    // without one does the first find become current and get remembered.
    if (!current.deviceId) {
      current = sleds[0]
      rememberSled(current)
    }
    await createConnection()
  }

  async function createConnection(): Promise<void> {
    if (!current.deviceId) {
      alert('没有可用设备！')
      return
    }
    // The chain ends at a failed link. After a good one, the codes of the earlier link are dropped
    // before new ones can arrive.
    if (!(await step('createConnection', () => ble!.connect(current.deviceId!)))) return
    tags.clear()
    await wait(SETTLE)
    await step('getCharacteristics', getCharacteristics)
  }

  async function getCharacteristics(): Promise<void> {
    const { deviceId, serviceId } = current as Sled
    const all = await ble!.characteristics(deviceId, serviceId)
    // The first characteristic that can send by itself is used, whether it notifies or indicates.
    // Its id is also the one `clearTags` writes to.
    const uuid = all.find(({ notify, indicate }) => notify || indicate)?.uuid
    // Has the form of a Bluetooth fault, so `step` logs it as JSON like any other; an `Error`
    // would be logged as `{}`.
    if (!uuid) throw { code: 0, message: 'notify, indicate' }
    // Kept before the notifications are switched on, because `clearTags` needs the id as well.
    current = { ...current, characteristicId: uuid }
    rememberSled(current)
    await ble!.notify(deviceId, serviceId, uuid)
  }

  function showTagList(text: string): void {
    // `take` answers `true` only when the sled itself reports a clear; otherwise it has just added
    // to the list.
    if (tags.take(text)) log('清空标签数据')
    // With a place of their own the codes are simply redrawn. Without it the whole list goes into
    // the log again at every piece received.
    if (showsTags) draw()
    else log(tags.list.join('\n'))
  }

  async function clearTags(): Promise<void> {
    const { deviceId, serviceId, characteristicId } = current as Required<Sled>
    const clear = new TextEncoder().encode('>c\r')
    // The list here is emptied only if the command was written, so it doesn't run ahead of the
    // sled when writing fails.
    const cleared = await step('clearTags', () =>
      ble!.write(deviceId, serviceId, characteristicId, clear),
    )
    if (cleared) tags.clear()
  }

  async function choose(event: Event): Promise<void> {
    const { value } = event.target as HTMLSelectElement
    // Has to come before `current` changes, since `closeConnection` disconnects whatever is
    // current.
    await closeConnection()
    // The first option has an empty value that matches no sled; `current` becomes `{}`, and
    // `createConnection` then only shows its message.
    current = sleds.find(({ deviceId }) => deviceId === value) ?? {}
    await createConnection()
  }

  const button = (text: string, tap: () => unknown) =>
    html`<button type="button" class="btn btn-small" @click=${tap}>${text}</button>`

  function draw(): void {
    render(
      html`<section class="card test-buttons">
          ${button('打开蓝牙模块', openBluetoothAdapter)}
          <label>设备列表：
            <select class="input" id="devList" @change=${choose}>
              <option value="">请选择设备</option>
              ${sleds.map(
                ({ deviceId, serviceId, deviceName }) =>
                  html`<option value=${deviceId!} serviceid=${serviceId!} ?selected=${deviceId === current.deviceId}>${deviceName}</option>`,
              )}
            </select>
          </label>
          ${button('搜索蓝牙设备', startBluetoothDiscovery)} ${button('重置设备', clearTags)}
          ${button('断开蓝牙设备', closeConnection)}
        </section>
        ${
          showsTags
            ? html`<section class="card test-log">
                <input class="input" id="tagList" aria-label="标签" readonly .value=${tags.list.join()} />
                <pre id="tagList-view">${tags.list.join('\n')}</pre>
              </section>`
            : ''
        }
        <section class="card test-log">
          ${button('清空日志', () => {
            lines = []
            draw()
          })}
          <pre id="logBox">${lines.join('\n')}</pre>
        </section>`,
      document.querySelector('main')!,
    )
    // Done after rendering, when the height includes the newest line, so that the log stays at its
    // end.
    const box = byId('logBox')
    box.scrollTop = box.scrollHeight
  }

  // The screen is drawn first, so it also appears where there is no Bluetooth. The handlers come
  // before any link, so no early value is missed. A link left open is closed before the adapter is
  // opened. Then a remembered sled is linked after a pause, while without one the search runs and
  // does the linking itself.
  async function init(): Promise<void> {
    draw()
    if (!ble) return
    const decoder = new TextDecoder()
    ble.onValue((value) => showTagList(decoder.decode(value)))
    ble.onAdapterChange((available) => log(`listenerStateChange: ${available}`))
    onLeave(closeConnection)
    await closeConnection()
    await openBluetoothAdapter()
    if (!current.deviceId) return startBluetoothDiscovery()
    await wait(SETTLE)
    await createConnection()
  }
  init()
}

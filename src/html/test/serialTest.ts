// What the screens that try serial readers share: devices to find and link, bytes to send, answers to look at.
import type { FoundDevice, SerialToolOptions } from '#devices'
import type { AdapterState } from '#host'
import { html, render, type TemplateResult } from '#kit'
import { onLeave } from '#runtime'
import './test.css'

/** What the screens use of a reader's tool. */
interface Tool<Data> {
  /**
   * Shown on the screen as JSON, read anew at each drawing.
   */
  state: object
  init(options: SerialToolOptions<Data>): void
  turnOnBluetooth(): void
  turnOffBluetooth(): void
  getPairedDevices(): FoundDevice[]
  discoveryNewDevice(): void
  /**
   * The screen is drawn again once this promise settles with a value, which is how the outcome of
   * linking becomes visible.
   */
  connDevice(address: string): Promise<boolean>
  disConnDevice(): void
  sendData(text: string): Promise<unknown>
}

interface SerialTest<Data> {
  tool: Tool<Data>
  /** What the box for sending holds at first, and further commands with a button of their own. */
  command?: string
  commands?: { text: string; data: string }[]
  /** Takes what came in addition to what is there. */
  receive(data: Data): void
  /**
   * Called as a bare function by its button, so an implementation can't rely on `this`.
   */
  clear(): void
  /**
   * This and `text` are called at every drawing, so they should only read what `receive` has kept.
   */
  bytes(): string
  text(): string
}

/**
 * Everything shown is kept in local variables or in `test` and `tool`; `draw` builds the whole
 * screen from them. Callbacks of the tool and taps on buttons change those values and then draw,
 * since nothing is redrawn by itself.
 */
export function openSerialTest<Data>(test: SerialTest<Data>): void {
  const { tool } = test
  let message = ''
  let paired: FoundDevice[] = []
  let found: FoundDevice[] = []

  const tell = (text: string) => {
    message = text
    draw()
  }
  /** Each step changes the state that is shown. */
  const step = (run: () => unknown) => async () => {
    // Drawn twice: once for what `run` changed at once, such as an emptied list, and again when
    // its promise is done, such as a link that was made. For a step that returns no promise the
    // second drawing follows directly.
    const done = run()
    draw()
    await done
    draw()
  }

  tool.init({
    listenBTStatusCallback: (state: AdapterState) => tell(`蓝牙状态: ${state}`),
    // Adds to the current list; the search button puts a new empty one in its place before it
    // starts, so results of an earlier search don't mix in.
    discoveryDeviceCallback: (device) => {
      found.push(device)
      draw()
    },
    discoveryFinishedCallback: () => tell('搜索完成'),
    // The data has to be taken before drawing, because drawing reads it back through `bytes` and
    // `text`.
    readDataCallback: (data) => {
      test.receive(data)
      draw()
    },
    connExceptionCallback: () => tell('设备连接失败'),
  })
  // The link ends with the window, whichever device was linked.
  onLeave(() => tool.disConnDevice())

  // Every button goes through `step`, so its function doesn't have to draw.
  const button = (text: string, run: () => unknown): TemplateResult =>
    html`<button type="button" class="btn btn-small" @click=${step(run)}>${text}</button>`
  const devices = (title: string, list: FoundDevice[]) => html`<h3>${title}</h3>
    ${list.map(
      ({ name, address }) => html`<div class="list-item">
        <span class="grow">名称：${name}<p>地址：${address}</p></span>
        ${button('连接', () => tool.connDevice(address))}
      </div>`,
    )}`
  // Looked up at the tap, as the box exists only after the first drawing.
  const box = () => document.querySelector('textarea')!

  function draw(): void {
    render(
      html`<section class="card test-buttons">
          ${button('打开蓝牙', () => tool.turnOnBluetooth())}
          ${button('关闭蓝牙', () => tool.turnOffBluetooth())}
          ${button('已配对的设备', () => (paired = tool.getPairedDevices()))}
          ${button('搜索蓝牙设备', () => {
            found = []
            tool.discoveryNewDevice()
          })}
        </section>
        <section class="card test-log">
          <p>蓝牙状态：${JSON.stringify(tool.state)}</p>
          <p>消息：${message}</p>
          ${button('断开连接', () => tool.disConnDevice())}
        </section>
        <section class="card">${devices('已配对的设备：', paired)}</section>
        <section class="card">${devices('发现的设备：', found)}</section>
        <section class="card test-log">
          <h3>发送数据：</h3>
          <textarea class="input" rows="2" aria-label="发送数据" .value=${test.command ?? ''}></textarea>
          ${button('发送', () => tool.sendData(box().value))}
          ${test.commands?.map(({ text, data }) => button(text, () => tool.sendData(data)))}
        </section>
        <section class="card test-log">
          <h3>接收的数据：${button('清空', test.clear)}</h3>
          <p>byte数组:${test.bytes()}</p>
          <p>对应的string字符串:</p>
          <pre>${test.text()}</pre>
        </section>`,
      document.querySelector('main')!,
    )
  }
  // Comes last, because `draw` needs `button`, `devices` and `box` to be set.
  draw()
}

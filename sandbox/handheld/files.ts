// Files on the handheld: what the app downloads, opens and installs.
import { html, render } from 'lit-html'
import {
  type AppDownload,
  type AppDownloads,
  type AppFiles,
  type AppPackages,
  DownloadState,
} from '#host'
import { say } from '../texts'
import { installed, restartApp } from './app'
import { ask } from './screen'
import type { TrayPanel } from './tray'

/**
 * Keeps the handheld's files in a map in memory, by name, and gives the app its ways to download,
 * read, open and install them. A download collects the body of its answer and hands it to keep,
 * which finds a free name, stores the file and redraws the list. Reading, opening and installing
 * look the file up again by that name, so callers must use the name that was answered, not the one
 * they wished for. The panel must have been drawn before a file is kept, because drawing sets the
 * place that each redraw fills.
 */
const stored = new Map<string, Blob>()

const size = (file: Blob) => `${(file.size / 1024).toFixed(1)} KB`

let list: HTMLElement

export const filesPanel: TrayPanel = {
  title: say('Files', '文件'),
  draw(place) {
    list = place
    drawFiles()
  },
}

function drawFiles(): void {
  // The link saves under the last part of the name alone: “_downloads/data.xls” becomes data.xls.
  const row = ([name, file]: [string, Blob]) => html`<li>
    <a href=${URL.createObjectURL(file)} download=${name.split('/').pop()!}>${name}</a> ${size(file)}
  </li>`
  render(
    stored.size
      ? html`<ul>${[...stored].map(row)}</ul>`
      : html`<p>${say('Nothing downloaded yet.', '还没有下载文件。')}</p>`,
    list,
  )
}

/** Keeps a file and answers its name; it never replaces another: data.xls, data(1).xls, data(2).xls … */
export function keep(file: Blob, target: string): string {
  let name = target
  // The number goes into the wished name, not the last one tried, so numbers don't pile up.
  // Without an ending it goes last: “report” becomes “report(1)”.
  for (let i = 1; stored.has(name); i++) name = target.replace(/(\.\w+)?$/, `(${i})$1`)
  stored.set(name, file)
  drawFiles()
  return name
}

/**
 * The patterns aren't anchored, so a charset after the type does no harm. The first that fits
 * counts.
 */
const endings: [kind: RegExp, ending: string][] = [
  [/pdf/, '.pdf'],
  [/spreadsheetml/, '.xlsx'],
  [/ms-excel/, '.xls'],
  [/zip/, '.zip'],
  [/png/, '.png'],
  [/jpeg/, '.jpg'],
  [/json/, '.json'],
]

/** How the answer calls its file, else the end of the address with the ending of its kind. */
function nameOf(answer: Response): string {
  const named = /filename="?([^";]+)/i.exec(answer.headers.get('content-disposition') ?? '')
  if (named) return decodeURIComponent(named[1]!)
  // An address that ends in a slash leaves an empty part, and “file” takes its place. A last part
  // with an ending keeps it; “/report/7” sent as application/pdf becomes 7.pdf.
  const last = new URL(answer.url).pathname.split('/').pop() || 'file'
  const type = answer.headers.get('content-type') ?? ''
  return /\.\w+$/.test(last) ? last : last + (endings.find(([kind]) => kind.test(type))?.[1] ?? '')
}

class Download implements AppDownload {
  state = 0
  downloadedSize = 0
  totalSize = 0
  status = 0
  fileName = ''
  private readonly handlers: ((download: AppDownload) => void)[] = []

  constructor(
    private readonly url: string,
    private readonly target: string,
  ) {}

  onStateChange(handler: (download: AppDownload) => void): void {
    this.handlers.push(handler)
  }

  async start(): Promise<void> {
    try {
      await this.fetch()
    } catch {
      this.status = 0 // no answer, or it broke off
    }
    // Told after success and failure alike, so a handler has to look at the status. The name stays
    // empty unless a file was kept.
    this.change(DownloadState.finished)
  }

  private async fetch(): Promise<void> {
    const answer = await fetch(this.url)
    // Stays 0 when the answer doesn't tell its length.
    this.totalSize = Number(answer.headers.get('content-length') ?? 0)
    this.change(DownloadState.connected)
    const parts: BlobPart[] = []
    const reader = answer.body!.getReader()
    // Read piece by piece, so that handlers hear of the growing size while the body is still
    // arriving.
    for (let part = await reader.read(); !part.done; part = await reader.read()) {
      parts.push(part.value)
      this.downloadedSize += part.value.length
      this.change(DownloadState.receiving)
    }
    this.status = answer.status
    // The body of a refused answer is read, but never becomes a file.
    if (!answer.ok) return
    const file = new Blob(parts, { type: answer.headers.get('content-type') ?? '' })
    // A target with a slash at its end is a folder and gets a name from the answer; any other
    // target is the whole name.
    this.fileName = keep(file, this.target + (this.target.endsWith('/') ? nameOf(answer) : ''))
  }

  private change(state: number): void {
    this.state = state
    for (const handler of this.handlers) handler(this)
  }
}

export const downloads: AppDownloads = {
  create: (url, target = '_downloads/') => new Download(url, target),
}

/** What the simulated viewer can show; a device has an app for every kind. */
const shown = /^(image|text)\/|^application\/(pdf|json)/

export const files: AppFiles = {
  async read(name) {
    const file = stored.get(name)
    if (!file) throw new Error(`${name} doesn't exist`)
    return file
  },

  open(name) {
    const file = stored.get(name)
    if (!file) return void ask(say('No such file', '文件不存在'), name)
    const view = html`<iframe title=${name} src=${URL.createObjectURL(file)}></iframe>`
    const where = say(
      'A device opens this file in the app made for it. Here it lies under “Files” beside the phone.',
      '真机会用对应的应用打开此文件；在这里请从手机旁的“文件”中取用。',
    )
    ask(name, shown.test(file.type) ? view : where)
  },
}

export const packages: AppPackages = {
  async install(name) {
    const file = stored.get(name)
    if (!file) return void ask(say('No such file', '文件不存在'), name)
    const buttons = [{ text: say('Install', '安装'), value: true, main: true }]
    const text = say('It takes the place of the running app.', '安装后将替换当前应用。')
    if (
      !(await ask(
        say('Install this app?', '安装此应用？'),
        html`<b>${name}</b><br />${text}`,
        buttons,
      ))
    )
      return
    // The file's content isn't read: any kept file raises the version by one, and the app starts
    // again with it.
    installed.versionCode++
    restartApp()
  },
}

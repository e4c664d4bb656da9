// Downloads of the installed app, with a notice that tells how far they are.
import { type AppDownload, type AppRuntime, DownloadState } from '#host'
import { alert } from '#kit'
import { networkError } from '#runtime'

interface DownloadOptions {
  url: string
  /** Where the file goes; the app's own folder for downloads unless told otherwise. */
  folder?: string
  /** `failed` stands before the status. */
  texts: Record<'waiting' | 'connected' | 'receiving' | 'done' | 'failed', string>
  /** Of the percentage, with leading zeros. */
  digits?: number
  /** What the device's back key does with the notice. */
  backKey: 'close' | 'none'
  /** What is wrong with the file that was stored, if anything. */
  fault?: (download: AppDownload) => Promise<string | undefined>
}

/** Gives the name of the file once it is there and sound; otherwise the user has been told what went wrong. */
export async function downloadIntoApp(
  app: AppRuntime,
  { url, folder, texts, digits = 1, backKey, fault }: DownloadOptions,
): Promise<string | undefined> {
  const waiting = app.notices.waiting(texts.waiting, { width: 260, height: 200, backKey })
  let wrong: string | undefined
  try {
    const download = app.downloads.create(url, folder)
    if (!download) return undefined
    await finished(download, (state) => {
      if (state === DownloadState.connected) waiting.setTitle(texts.connected)
      else waiting.setTitle(texts.receiving + progress(download, digits))
    })
    const { status, fileName } = download
    if (status !== 200) {
      app.notices.toast(status ? texts.failed + status : networkError())
      return undefined
    }
    wrong = await fault?.(download)
    if (!wrong) {
      app.notices.toast(texts.done)
      return fileName
    }
  } catch (error) {
    app.notices.toast(texts.failed + String(error))
    return undefined
  } finally {
    waiting.close()
  }
  await alert(wrong)
  return undefined
}

/** Nothing as long as the server hasn't told how much will come. */
function progress({ downloadedSize, totalSize }: AppDownload, digits: number): string {
  const percent = Math.floor((downloadedSize / totalSize) * 100)
  return totalSize ? `(${String(percent).padStart(digits, '0')}%)` : ''
}

function finished(download: AppDownload, onChange: (state: number) => void): Promise<void> {
  return new Promise((resolve) => {
    download.onStateChange(({ state }) => {
      if (state === DownloadState.finished) resolve()
      else if (state >= DownloadState.connected) onChange(state)
    })
    download.start()
  })
}

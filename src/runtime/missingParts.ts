// Parts of a page that are loaded on use, and don't come: without a signal, or after an update, when an old page asks for
// files that are gone. Most browsers never ask again for a part that has failed, so only a page that is loaded anew has it.
import { alert, confirm } from '#kit'
import { networkError } from './ajax'
import { t } from './texts'
import { reloadPage } from './unsaved'
import { wait } from './wait'

const PATIENCE = 10_000

/** Nobody is told: it is said already, or the part isn't needed. */
let isSilent = false

const isServerThere = (): Promise<boolean | void> => {
  const asked = fetch(location.href, { cache: 'no-store' })
  return Promise.race([asked.then(({ ok }) => ok).catch(() => false), wait(PATIENCE)])
}

/** Called once by every screen. Whoever has asked for the part needn't say anything. */
export function watchParts(): void {
  window.addEventListener('vite:preloadError', async () => {
    if (isSilent) return
    isSilent = true
    if (!(await isServerThere())) await alert(networkError())
    else if (await confirm(t('common.msgPartMissing'), { ok: t('common.btnReload') })) reloadPage()
    isSilent = false
  })
}

/** For a part that can be done without: nothing comes back in its place. */
export async function partIfThere<T>(load: () => Promise<T>): Promise<T | undefined> {
  isSilent = true
  const part = await load().catch(() => undefined)
  isSilent = false
  return part
}

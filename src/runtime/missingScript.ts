/**
 * A page whose own script doesn't come says so, and offers to load it again. What is added later, such as a map service's
 * script, is no module. The build puts the function itself into the head of each page (build/pages.ts), so it uses nothing
 * from outside.
 */
export function watchOwnScript(failed: string, retry: string): void {
  const tell = () => {
    for (const part of document.querySelectorAll('body > :not(.title-bar)')) part.remove()
    document.body.insertAdjacentHTML(
      'beforeend',
      `<main class="state-box"><p>${failed}</p><button class="btn" onclick="location.reload()">${retry}</button></main>`,
    )
    if (frameElement?.hasAttribute('data-dialog')) document.body.classList.add('in-dialog')
    const back = document.querySelector<HTMLElement>('.title-back')
    if (back) back.onclick = () => history.back()
  }
  const onError = ({ target }: Event) => {
    if (!(target instanceof HTMLScriptElement) || target.type !== 'module') return
    if (document.readyState === 'loading') document.addEventListener('DOMContentLoaded', tell)
    else tell()
  }
  addEventListener('error', onError, true)
}

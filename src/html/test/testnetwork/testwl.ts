// Shows whether the server answers, with a page and with a call.
import { html, render } from '#kit'
import { byId, initWindowReady, makeAjaxUrl, t } from '#runtime'

initWindowReady({ plusReady })

function plusReady(): void {
  const address = byId<HTMLSelectElement>('address')
  const answer = byId<HTMLIFrameElement>('answer')
  // Both addresses end in `t=`, because the tap appends the time there.
  const page = makeAjaxUrl('/html/policy.html?t=')
  const call = makeAjaxUrl('/sys/appVersion/ajax/checkVersion?appType=0&ver=1&t=')
  render(
    html`<option value=${page}>${t('testwl.optPage')}</option>
      <option value=${call}>${t('testwl.optCall')}</option>`,
    address,
  )
  byId('btnTest').onclick = () => {
    // The current milliseconds make the address a new one at each tap, so the frame loads again
    // instead of showing a cached answer.
    answer.src = address.value + Date.now()
  }
}

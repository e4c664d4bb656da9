// Shows whether the server answers, with a page and with a call.
import { html, render } from '#kit'
import { initWindowReady, makeAjaxUrl, t } from '#runtime'

initWindowReady({ plusReady })

function plusReady(): void {
  const address = document.getElementById('address') as HTMLSelectElement
  const answer = document.getElementById('answer') as HTMLIFrameElement
  const page = makeAjaxUrl('/html/policy.html?t=')
  const call = makeAjaxUrl('/sys/appVersion/ajax/checkVersion?appType=0&ver=1&t=')
  render(
    html`<option value=${page}>${t('testwl.optPage')}</option>
      <option value=${call}>${t('testwl.optCall')}</option>`,
    address,
  )
  document.getElementById('btnTest')!.onclick = () => {
    answer.src = address.value + Date.now()
  }
}

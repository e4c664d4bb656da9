// The company's account at the platform for signing contracts: made, verified, and perhaps allowed to sign by itself.
import { advice, RecordForm, text as textField, unseen } from '#blocks/recordScreen'
import type { ContractRegUser } from '#business/contracts'
import { alert, html, nothing, render, stateBox, type TemplateResult } from '#kit'
import {
  getComId,
  initWindowReady,
  isCode,
  isHttp,
  openUrl,
  recordIn,
  reloadPage,
  requestQuietly,
  save,
  t,
} from '#runtime'

/**
 * Puts the screen's prefix before a key: `text('lblMobile')` looks up 'createAccount.lblMobile'.
 */
const text = (key: string) => t(`createAccount.${key}`)
const call = (name: string) => `/company/contractInfo/${name}`
const main = document.querySelector('main')!

initWindowReady({
  plusReady() {
    // Whoever comes back from the platform's pages stands elsewhere by then.
    window.addEventListener('reloadList', reloadPage)
    show()
  },
})

/**
 * Draws the screen from what the server knows: a failure with a way to try again, the standing of
 * the account, or the form to make one.
 */
async function show(): Promise<void> {
  render(stateBox('loading'), main)
  const answer = await requestQuietly<ContractRegUser | undefined>(
    call('getContractRegUser'),
    {},
    // Some servers say by a refusal that there is none yet.
    { type: 'post', takesRefusals: true },
  )
  // A string means that the request failed. A refusal arrives as an answer instead, so it passes
  // this line, and if it holds no record it leads to the form.
  if (typeof answer === 'string') return void render(stateBox('failed', answer, show), main)
  const account = recordIn(answer)
  if (account) render(standing(account), main)
  else openForm()
}

/**
 * The company's id travels in an unseen field, filled from the defaults, so that it is sent along
 * with the two that are typed.
 */
function openForm(): void {
  new RecordForm<{ comId: number; creditName: string; mobile: string }>({
    fields: [
      unseen('comId'),
      advice(text('txtFullName')),
      textField('creditName', text('lblCreditName'), { required: true }),
      textField('mobile', text('lblMobile'), { required: true, hint: text('txtMobile') }),
    ],
    defaults: { comId: String(getComId()) },
    save: call('createContractAccount'),
    saveText: text('btnCreate'),
    savedText: text('msgCreated'),
    // A company has one account, however often it asks for it.
    stores: 'change',
    // The answer may hold the address of a page to go on to. With anything else there the screen
    // reloads, and `show` then asks for the new account.
    goOn: ({ data }) => (isHttp(String(data)) ? openUrl(data) : reloadPage()),
  })
}

/** Asks for a page of the platform, and opens it. */
const toPage =
  (name: string, type: string, message: string) =>
  async ({ currentTarget }: Event) => {
    // Taken while the event is still being handled; after an `await` the browser has cleared
    // `currentTarget`.
    const button = currentTarget as HTMLElement
    const answer = await save<string>({
      url: call(name),
      type,
      button,
      data: {},
      stores: 'nothing',
    })
    if (!answer) return
    // A successful answer can still lack a usable address, so it is checked before anything is
    // opened.
    if (!isHttp(String(answer.data))) return void alert(text('msgNoUrl'))
    // Awaited, so that the user has read what to do there before the page opens.
    await alert(text(message))
    openUrl(answer.data)
  }

/**
 * The order of the checks matters: `silentSignAuth` counts only once `authStatus` is 2. With 2 and
 * 20 nothing is left to do, with 2 and -10 the refusal is told, and with 2 and any other value
 * permission can be asked for. An account without 2 gets the button to verify, whatever the second
 * value is.
 */
function standing({ authStatus, silentSignAuth }: ContractRegUser): TemplateResult {
  const box = (content: unknown, button: unknown = nothing) =>
    html`<section class="card"><div class="row"><p>${content}</p></div></section>${button}`
  const next = (label: string, tap: (event: Event) => unknown) =>
    html`<button type="button" class="btn btn-primary btn-wide" @click=${tap}>${text(label)}</button>`
  if (!isCode(authStatus, 2)) {
    return box(text('txtToVerify'), next('btnVerify', toPage('getAuthUrl', 'post', 'msgVerify')))
  }
  if (isCode(silentSignAuth, 20)) return box(text('txtSilent'))
  if (isCode(silentSignAuth, -10)) {
    // The sentence comes in three texts so that its middle can be stressed without markup in the
    // translations.
    const refused = html`<b class="bad">${text('txtRefused')}</b>`
    return box(html`${text('txtRefusedBefore')}${refused}${text('txtRefusedAfter')}`)
  }
  return box(
    html`${text('txtVerified')}<br /><br />${text('txtAuthorise')}`,
    next('btnAuthorise', toPage('getSilentSignUrl', 'get', 'msgAuthorise')),
  )
}

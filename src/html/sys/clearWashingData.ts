// Clears what a washing company has entered. Nobody can undo it: so it needs a code from a text message, and the
// company is named before anything happens.
import { tellFault } from '#blocks/form'
import { initSmsCode } from '#business/account'
import type { CompanyInfo } from '#business/companies'
import { addToTitleBar, alert, confirm, html } from '#kit'
import { byId, getLoginInfo, goBack, initWindowReady, load, save, t, toJSON } from '#runtime'

const text = (key: string) => t(`clearWashingData.${key}`)
const form = byId<HTMLFormElement>('formData')

initWindowReady({ forAdministrators: 'highest', plusReady })

function plusReady() {
  addToTitleBar(html`<span class="bar-name"><span>${getLoginInfo().comName}</span></span>`)
  initSmsCode({ button: byId<HTMLButtonElement>('btnSms'), again: text('btnSmsAgain') })
  form.onsubmit = clear
}

async function clear() {
  const cleared = await save({
    url: '/sys/sysAdminExecute/clearWashingData',
    type: 'get',
    button: 'btnClear',
    data: agreed,
    keepLocked: true,
  })
  if (!cleared) return
  await alert(text('msgCleared'))
  goBack()
}

/** What is to be cleared, once the user has seen whose data it is. */
async function agreed() {
  const { comId = '', smsCode = '', storage } = toJSON<Record<string, string>>(form)
  const isIncomplete = tellFault({
    comId: !(Number(comId) > 0) && text('msgNoComId'),
    smsCode: !smsCode && text('msgNoSmsCode'),
  })
  if (isIncomplete) return undefined
  const answer = await load<CompanyInfo>('/company/companyInfo/ajax/loadCompanyInfo', { comId })
  if (!answer) return undefined
  const { comName } = answer.data ?? {}
  if (!comName) {
    await alert(text('msgUnknown'))
    return undefined
  }
  const question = t('clearWashingData.askClear', { company: comName })
  if (!(await confirm(question, { title: text('dlgWarning'), danger: true }))) return undefined
  // The server's name for it says the reverse of what the switch does: that is how it wants to be asked.
  return { smsCode, comId, onlyBusData: storage ? 1 : 0 }
}

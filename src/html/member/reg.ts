import { tellFault } from '#blocks/form'
import { digest, initSmsCode } from '#business/account'
import { alert, html, render } from '#kit'
import {
  type Answer,
  byId,
  fillFormData,
  getComId,
  initWindowReady,
  isMobile,
  isOk,
  leaveSignIn,
  leaveTo,
  save,
  saveLoginInfoToLocal,
  t,
  toJSON,
  UrlParam,
} from '#runtime'
import { serverUrl } from '#settings'

const form = byId<HTMLFormElement>('formData')

initWindowReady({ plusReady })

function plusReady(): void {
  // An invitation's address names who invites and whom.
  fillFormData(UrlParam.texts())
  initSmsCode({
    button: byId<HTMLButtonElement>('btnSms'),
    again: t('reg.btnReSendSms'),
    mobile: () => {
      const { loginName = '' } = toJSON<Record<string, string>>(form)
      const isWrong = tellFault({ loginName: !isMobile(loginName) && t('reg.msgMobileErr') })
      return isWrong ? undefined : loginName
    },
  })
  form.onsubmit = reg
}

const notNull = (label: string) => t(label) + t('common.txtNotNull')

/** What is sent, once nothing that is needed lacks. */
function entered(): Record<string, string> | undefined {
  const { confirmPwd, ...fields } = toJSON<Record<string, string>>(form)
  const { loginName = '', pwd = '', smsCode } = fields
  const isIncomplete = tellFault({
    loginName: loginName ? !isMobile(loginName) && t('reg.msgMobileErr') : notNull('reg.lblMobile'),
    pwd: !pwd && notNull('reg.lblPwd'),
    confirmPwd: confirmPwd
      ? confirmPwd !== pwd && t('reg.msgPwdErr')
      : notNull('reg.lblConfirmPwd'),
    smsCode: !smsCode && notNull('reg.lblSmsCode'),
  })
  return isIncomplete ? undefined : { ...fields, pwd: digest(pwd) }
}

async function reg(): Promise<void> {
  const answer = await save({
    url: '/company/staffInfo/ajax/saveRegStaffInfo',
    button: '#btnReg',
    data: entered,
    questions: {},
    signIn: true,
    keepLocked: true,
    // Before the request ends, which may renew the token of the record.
    success: (answer: Answer) => hasLogin(answer) && !isInvited(answer) && beginLogin(answer),
  })
  if (!answer) return
  if (isInvited(answer)) return showFollowCode()
  // Whom a company has invited isn't in it yet, and would look for it in vain.
  const awaits = UrlParam.param('inviteComId') && !getComId()
  await alert([t('common.msgSaveSuccess'), ...(awaits ? [t('reg.msgAwaits')] : [])])
  if (hasLogin(answer)) leaveSignIn()
  else leaveTo('/html/member/login.html')
}

/** Where an earlier try has registered them, its answer got lost, and the login with it. */
const hasLogin = (answer: Answer): boolean => isOk(answer) && Boolean(answer.staffInfo)

/** Whom a company invited through WeChat goes on there, with its official account. */
const isInvited = ({ inviteComId, openId }: Answer): boolean => Boolean(inviteComId && openId)

function beginLogin(answer: Answer): void {
  const { comId, comName, comType, deviceNames } = answer.companyInfo ?? answer
  const roles = answer.roles ?? []
  saveLoginInfoToLocal({ ...answer, comId, comName, comType, deviceNames, roles })
}

function showFollowCode(): void {
  const main = form.parentElement!
  form.remove()
  render(
    html`<section class="state-box">
      <p>${t('reg.txtSuccessTip')}</p>
      <img class="code" src="${serverUrl}/static/images/qrcode.jpg" alt="" />
    </section>`,
    main,
  )
}

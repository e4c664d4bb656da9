// What the settings screen opens over itself.

import { FormSheet, tellFault } from '#blocks/form'
import { changePassword, initSmsCode, signOut } from '#business/account'
import { nativeBridge } from '#host'
import { alert, confirm, html, openSheet, render } from '#kit'
import { fillFormData, getLng, getLoginInfo, save, signedKeyboard, t } from '#runtime'

/**
 * The sheet only collects the three passwords; changePassword gets its form and the wording for
 * each fault. The hidden user name tells password managers whose password this is.
 */
export function openPassword(): void {
  const field = (name: string, label: string, autocomplete: string) => html`<label class="field">
    <span>${label}</span>
    <input name=${name} type="password" autocomplete=${autocomplete} />
  </label>`
  const sheet = new FormSheet({
    title: t('setting.dlgPwdTitle'),
    fields: html`<div class="fields">
      <input autocomplete="username" hidden .value=${getLoginInfo().loginName ?? ''} />
      ${field('oldPwd', t('setting.txtOldPwd'), 'current-password')}
      ${field('newPwd', t('setting.txtNewPwd'), 'new-password')}
      ${field('newPwd1', t('setting.txtNewPwd1'), 'new-password')}
    </div>`,
    buttons: [
      {
        text: t('setting.btnSavePwd'),
        tap: () =>
          changePassword(sheet.form, {
            noOld: t('setting.msgNoOldPwd'),
            noNew: t('setting.msgNoNewPwd'),
            differ: t('setting.msgNoNewPwd1'),
          }),
      },
    ],
  })
  sheet.open()
}

/**
 * The choice lives in chosen until OK is tapped, so closing the sheet otherwise changes nothing.
 * Each tap draws all the buttons anew, which moves aria-pressed to the new choice.
 */
export function openLanguage(): void {
  let chosen = getLng()
  const languages = { zh: t('setting.txtLngZh'), en: t('setting.txtLngEn') }
  const draw = () =>
    html`${Object.entries(languages).map(
      ([language, name]) => html`<button
        type="button"
        class="choice"
        aria-pressed=${language === chosen}
        @click=${() => {
          chosen = language
          render(draw(), sheet.element)
        }}
      >${name}</button>`,
    )}`
  // The click handlers in draw use sheet, which is set only here; that works because nobody can
  // tap before the sheet is open.
  const sheet = openSheet(draw(), {
    title: t('setting.dlgChangeLngTitle'),
    buttons: [{ text: t('common.btnOK'), kind: 'primary', tap: () => changeLanguage(chosen) }],
  })
}

function changeLanguage(language: string): void {
  // Stored before the reload, as the page that comes up afterwards has to find it.
  localStorage.setItem('lng', language)
  location.reload()
}

/** What a method of the app's native part answers. */
export const askReader = (method: string, argument?: unknown) =>
  new Promise<string>((resolve) =>
    nativeBridge()?.call(method, argument, (answer) => resolve(String(answer))),
  )

/**
 * Shared by openPower, which shows the stored value, and setPower, which writes it; both fall back
 * to 10.
 */
const TIMEOUT = 'deviceReadTimeout'

/**
 * The timeout is known at once from localStorage, but the power has to be asked of the reader. The
 * sheet therefore opens first, with the power field empty, and the answer is filled in when it
 * arrives.
 */
export async function openPower(): Promise<void> {
  const timeout = localStorage.getItem(TIMEOUT) ?? '10'
  const sheet = new FormSheet({
    title: t('setting.dlgSetPowerTitle'),
    fields: html`<div class="fields">
      <label class="field">
        <span>${t('setting.lblReadTimeout')}</span>
        <input name="timeout" inputmode=${signedKeyboard()} data-signed placeholder=${t('setting.phReadTimeout')} .value=${timeout} />
      </label>
      <label class="field">
        <span>${t('setting.lblDevicePower')}</span>
        <input name="power" inputmode="numeric" placeholder=${t('setting.phPower')} />
      </label>
      <p class="muted">${t('setting.txtPowerRange')}</p>
    </div>`,
    buttons: [{ text: t('common.btnOK'), tap: () => setPower(sheet.values) }],
  })
  sheet.open()
  // The reader answers with JSON text. Without a native bridge askReader's promise never settles,
  // so nothing after this line runs and the field stays empty.
  const { power } = JSON.parse(await askReader('reader.readPower'))
  // What the user has typed meanwhile stands.
  if (!sheet.values.power) fillFormData({ power }, sheet.form)
}

async function setPower({ timeout, power = '' }: Record<string, string>): Promise<void> {
  // Kept before the power is checked: a wrong power stops the call to the reader, but not the new
  // timeout. An empty field stores 10.
  localStorage.setItem(TIMEOUT, timeout || '10')
  // The power is still text here, so '0' isn't taken for missing. 0 and 33 pass, while an empty
  // field, -1 and 34 are refused.
  const isWrong = !power || Number(power) < 0 || Number(power) > 33
  if (tellFault({ power: isWrong && t('setting.msgPowerErr') })) return
  const answer = await askReader('reader.setPower', power)
  // The reader says '0' for success; whatever else it says is added to the message.
  alert(answer === '0' ? t('setting.msgPowerSet') : t('setting.msgPowerNotSet') + answer)
}

/** For administrators who look into a user's trouble: the login record, without what signs in. */
export function openLoginInfo(): void {
  // The token has to come after the spread: the later property wins, so the asterisks replace the
  // real one.
  const text = JSON.stringify({ ...getLoginInfo(), token: '******' }, null, 2)
  openSheet(
    html`<div class="fields"><textarea class="input" rows="16" readonly .value=${text}></textarea></div>`,
    {
      title: t('setting.lblLoginInfo'),
    },
  )
}

export function openUnreg(): void {
  const sheet = new FormSheet({
    title: t('setting.dlgUnRegTitle'),
    fields: html`<div class="fields">
      <p class="fault">${t('setting.txtUnRegTip')}</p>
      <div class="field">
        <label for="smsCode">${t('setting.lblValidCode')}</label>
        <div class="joined">
          <input id="smsCode" name="smsCode" inputmode="numeric" autocomplete="one-time-code" />
          <button type="button" id="btnSendSms" class="btn">${t('setting.btnSendSms')}</button>
        </div>
      </div>
    </div>`,
    buttons: [
      { id: 'btnUnReg', text: t('setting.btnUnReg'), tap: () => unreg(sheet.values.smsCode) },
    ],
  })
  // The button is looked up in the sheet's own form, which exists before the sheet is opened. No
  // mobile number is passed along, unlike on the registration page.
  initSmsCode({
    button: sheet.form.querySelector<HTMLButtonElement>('#btnSendSms')!,
    again: t('setting.btnReSendSms'),
  })
  sheet.open()
}

/**
 * The code is the one typed when the button was tapped. Check and question both run inside data,
 * and the login is dropped only after the server has agreed.
 */
async function unreg(smsCode = ''): Promise<void> {
  const answer = await save({
    url: '/company/staffInfo/ajax/unreg',
    type: 'get',
    button: '#btnUnReg',
    questions: {},
    keepLocked: true,
    // A missing code ends this before the question is asked. Without a code or a yes it gives
    // undefined, so there is nothing to send.
    data: async () => {
      if (tellFault({ smsCode: !smsCode && t('setting.msgNoSms') })) return undefined
      const isSure = await confirm(t('setting.msgConfirmUnReg'), { danger: true })
      return isSure ? { smsCode } : undefined
    },
  })
  // Without an answer the user stays signed in and the sheet stays open.
  if (!answer) return
  await alert(t('setting.msgUnRegSuccess'))
  signOut()
}

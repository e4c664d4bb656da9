/*
 * A tap on the button asks first, then removes the login info and, once the message is closed,
 * says so on the page.
 */
import { alert, confirm } from '#kit'
import { byId, initWindowReady, removeLoginInfo, t } from '#runtime'

initWindowReady({ plusReady })

function plusReady(): void {
  byId('btnClear').onclick = clear
}

async function clear(): Promise<void> {
  if (!(await confirm(t('clearCache.msgConfirm'), { title: t('common.msgTitle') }))) return
  removeLoginInfo()
  await alert(t('clearCache.msgCleared'))
  byId('info').textContent = t('clearCache.txtCleared')
}

import { alert, confirm } from '#kit'
import { initWindowReady, removeLoginInfo, t } from '#runtime'

initWindowReady({ plusReady })

function plusReady(): void {
  document.getElementById('btnClear')!.onclick = clear
}

async function clear(): Promise<void> {
  if (!(await confirm(t('clearCache.msgConfirm'), { title: t('common.msgTitle') }))) return
  removeLoginInfo()
  await alert(t('clearCache.msgCleared'))
  document.getElementById('info')!.textContent = t('clearCache.txtCleared')
}

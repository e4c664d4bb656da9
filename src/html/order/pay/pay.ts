// The server puts a payment provider's own page in the place of the comment. Nothing else may: not even the address.
import { render, stateBox } from '#kit'
import { byId, initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    const served = byId('payHtml')
    if (!served.childElementCount && !served.textContent.trim())
      render(stateBox('empty', t('servedPay.msgNothing')), served)
  },
})

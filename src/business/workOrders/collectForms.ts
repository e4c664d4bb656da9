// Linen is collected in two forms, counted by hand or read by its chips. Each leads to the other, and the collect entry
// of the menu to the one that was used last.
import { html, type TemplateResult } from '#kit'
import { t, updateLoginInfo } from '#runtime'

const forms = {
  byHand: {
    address: '/html/washing/workOrderInfo/addWorkOrderInfo.html',
    text: () => t('addWorkOrderInfoByBle.btnWrite'),
  },
  byChips: {
    address: '/html/washing/workOrderInfo/addWorkOrderInfoByBle.html',
    text: () => t('addWorkOrderInfo.btnScan'),
  },
}

type CollectForm = keyof typeof forms

export const rememberForm = (form: CollectForm): void => {
  updateLoginInfo({ defAddWorkOrderUrl: forms[form].address.replace('.html', '') })
}

/** Stands in the title bar; where nothing else can be done, as a large button in the page. */
export function formLink(to: CollectForm, css = '', text = forms[to].text()): TemplateResult {
  const { address } = forms[to]
  // `m=1` asks for this very form, whichever was used last.
  return html`<a class=${css} url="${address}?m=1">${text}</a>`
}

// Linen is collected in two forms, read by its chips or counted by hand, and each leads to the other.
import { html, type TemplateResult } from '#kit'
import { t } from '#runtime'

/** `m=1` asks for this very form, whichever was used last. */
const forms = {
  byHand: {
    url: '/html/washing/workOrderInfo/addWorkOrderInfo.html?m=1',
    text: () => t('addWorkOrderInfoByBle.btnWrite'),
  },
  byChips: {
    url: '/html/washing/workOrderInfo/addWorkOrderInfoByBle.html?m=1',
    text: () => t('addWorkOrderInfo.btnScan'),
  },
}

/** Stands in the title bar; where nothing else can be done, as a large button in the page. */
export const formLink = (to: keyof typeof forms, css = ''): TemplateResult =>
  html`<a class=${css} url=${forms[to].url}>${forms[to].text()}</a>`

import { html, type TemplateResult } from '#kit'
import { t } from '#runtime'

/** Stands where it is told how a bill or a balance stands, until the server has heard of a payment. */
export const confirming = (): TemplateResult =>
  html`<span class="tag tag-wait">${t('common.txtPayConfirming')}</span>`

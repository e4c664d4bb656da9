import { html, icon, type TemplateResult } from '#kit'
import { t } from '#runtime'

/** Below a choice of products: a way to one that isn't among them. */
export const newProductButton = (open: () => void): TemplateResult =>
  html`<button type="button" class="row" @click=${open}>
    ${icon('plus')}<span>${t('listProductInfo.btnAddProduct')}</span>
  </button>`

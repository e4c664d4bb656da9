// The platform's products in a sheet over the form, to be ticked. Those that are ordered already are ticked for good:
// their lines are deleted in the form.
import { type ProductTemplate, productTitle } from '#business/products'
import { html, nothing, openSheet, showProgress, stateBox, type TemplateResult } from '#kit'
import { load, rowsOf, t } from '#runtime'

interface TemplateChoice {
  /** Sent with the question for them. */
  params?: object
  price: (template: ProductTemplate) => string
  /** Which of them are ordered already. */
  ordered: unknown[]
  /** Stands below them; `finish` does what the OK button does. */
  more?: (finish: () => void) => TemplateResult
}

export async function chooseTemplates({
  params,
  price,
  ordered,
  more,
}: TemplateChoice): Promise<ProductTemplate[]> {
  const url = '/sys/sysProductTemplate/ajax/loadProductList'
  const asked = load<ProductTemplate[]>(url, { pageSize: -1, page: 1, ...params })
  const answer = await showProgress(asked)
  if (!answer) return []
  const templates = rowsOf(answer.data)
  const ticked = new Set<ProductTemplate>()
  const row = (template: ProductTemplate) => {
    const isOrdered = ordered.includes(template.sysProductId)
    const tick = ({ target }: Event) =>
      (target as HTMLInputElement).checked ? ticked.add(template) : ticked.delete(template)
    return html`<label class="list-item">
      <input type="checkbox" ?checked=${isOrdered} ?disabled=${isOrdered} @change=${tick} />
      <span class="grow">${productTitle(template)}</span>
      <span class="side">${price(template)}</span>
    </label>`
  }
  return new Promise((resolve) => {
    const finish = () => {
      sheet.close()
      resolve(templates.filter((each) => ticked.has(each)))
    }
    const list = templates.length
      ? templates.map(row)
      : stateBox('empty', t('addFacOrder.txtNoProduct'))
    const sheet = openSheet(html`<div class="list">${list}</div>${more?.(finish) ?? nothing}`, {
      title: t('addFacOrder.dlgSelectProductTitle'),
      onClose: () => resolve([]),
      buttons: [{ text: t('common.btnOK'), kind: 'primary', tap: finish }],
    })
  })
}

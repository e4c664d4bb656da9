// Customers as lists show them, and what a swipe uncovers there.
import { LetterList, type LetterListOptions } from '#blocks/letterList'
import { updateState } from '#blocks/list'
import { pinButton } from '#blocks/picker'
import type { CompanyInfo } from '#business/companies'
import { html, icon, nothing, type TemplateResult } from '#kit'
import { isOwnCompany, isZero, t } from '#runtime'

/** A company sees its subsidiaries' customers, too. */
export const isOwnCustomer = ({ refComId }: CompanyInfo): boolean => isOwnCompany(refComId)

/** All of a company's customers, to be searched by their names or the letters of these. */
export const customerList = <T extends CompanyInfo>(
  options: Pick<LetterListOptions<T>, 'row' | 'actions'>,
): LetterList<T> =>
  new LetterList<T>({
    box: document.querySelector('main')!,
    key: ({ comId }) => comId,
    text: ({ comName, pinyin }) => `${comName} ${pinyin}`,
    placeholder: t('listCustomer.txtSearch'),
    empty: t('common.txtNoData'),
    ...options,
  })

interface CustomerItemOptions {
  /** What a tap opens. */
  url?: string
  /** Stands behind the name. */
  mark?: TemplateResult
  /** Stands behind the telephone number. */
  note?: string
}

export const customerItem = (
  { comName, tel }: CompanyInfo,
  { url, mark, note = '' }: CustomerItemOptions = {},
): TemplateResult =>
  html`<div class="list-item" url=${url ?? nothing}>
    ${icon('hotel')}
    <div class="grow">
      <h2>${comName}${mark}</h2>
      <p>${[tel, note].filter(Boolean).join('　')}</p>
    </div>
  </div>`

export const pinCustomer = (customer: CompanyInfo, onChange: () => void): TemplateResult =>
  pinButton(customer, {
    url: '/company/companyInfo/ajax/updateCustomerTopState',
    data: { cusComId: customer.comId },
    onChange,
  })

interface StateButton {
  /** 1 active, 2 stopped, 3 deleted. */
  state: 1 | 2 | 3
  text: string
  question: string
  /** Shows how things stand then, also after a refusal: somebody else may have been faster. */
  refresh: () => Promise<unknown>
}

/** The button that stops, restores or deletes a customer once the user agrees. */
export function stateButton(
  customer: CompanyInfo,
  { state, text, question, refresh }: StateButton,
): TemplateResult {
  const { comId, comName, checkState } = customer
  const change = async ({ currentTarget }: Event) => {
    const isDone = await updateState({
      url: '/company/companyInfo/ajax/updateState',
      // Of a company that nobody has verified the server wants the id once more.
      data: { comId, state, ...(state === 3 && isZero(checkState) && { businessId: comId }) },
      button: currentTarget as HTMLElement,
      question,
      about: comName,
      afterRefusal: refresh,
    })
    if (isDone) refresh()
  }
  return html`<button type="button" class=${state === 1 ? nothing : 'danger'} @click=${change}>${text}</button>`
}

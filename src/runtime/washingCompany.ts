/*
 * Takes a washing company's id and name from the attributes of the chosen element, asks the server
 * for the balance there, writes all three into the page and hides the popover.
 */
import { attribute } from './elements'
import { load } from './load'

/** A customer chose the washing company that an entry concerns: its balance there belongs beside it. */
export async function chooseWashingCompany(choice: Element): Promise<void> {
  const id = attribute(choice, 'data')
  const answer = await load<{ balanceAmount?: number }>(
    '/company/companyInfo/ajax/loadcomCustomerRef',
    { washinComId: id },
  )
  // An answer without data leaves id, name and balance untouched, so the three keep belonging
  // together.
  if (answer?.data) {
    const field = document.getElementById('washingComId') as HTMLInputElement | null
    if (field) field.value = id
    const show = (node: string, value: unknown) => {
      const element = document.getElementById(node)
      if (element) element.textContent = String(value ?? '')
    }
    show('washingComName', attribute(choice, 'dataName'))
    show('balanceAmount', answer.data.balanceAmount)
  }
  const popover = document.getElementById('washingCompanyPopover')
  if (popover) popover.hidden = true
}

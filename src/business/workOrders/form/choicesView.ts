// How the choices of a work order look. Their fields keep what is chosen.

import { chosenRow, dateRow, pickerRow } from '#blocks/form'
import { html, icon, nothing, type TemplateResult } from '#kit'
import { changeCompany, pageOwner, t } from '#runtime'
import type { OrderChoices } from './orderChoices'

/** Whose order it is, and of which day. */
export const choicesCard = (choices: OrderChoices): TemplateResult => html`<section class="card">
  <button
    type="button"
    class="order-company"
    id="btnSelectCompany"
    title=${t('addWorkOrderInfo.btnSelectCompany')}
    @click=${changeCompany}
  >
    ${pageOwner().comName} ${icon('chevrons-up-down', 16)}
  </button>
  ${chosenRow({
    label: t('addWorkOrderInfo.lblOrderDept'),
    key: 'orderDeptId',
    name: 'orderDeptPicker',
    open: choices.chooseDept,
    isRequired: true,
    isFixed: choices.isFixed('dept'),
  })}
  <div class="step1" ?hidden=${!choices.known.dept}>
    ${chosenRow({
      label: t('common.lblCusComName'),
      key: 'cusComId',
      name: 'cusComName',
      open: choices.chooseCustomer,
      isRequired: true,
      isFixed: choices.isFixed('customer'),
    })}
    ${chosenRow({
      label: t('addWorkOrderInfo.lblCusDept'),
      key: 'cusDeptId',
      name: 'cusDeptPicker',
      open: choices.chooseCusDept,
      isRequired: true,
      isFixed: choices.isFixed('customer'),
      box: 'cusDeptBox',
      isHidden: !choices.known.hasCusDepts,
    })}
    ${dateRow({
      id: 'orderDate',
      label: t('addWorkOrderInfo.lblOrderDate'),
      open: choices.chooseDate,
      isRequired: true,
      isFixed: choices.isFixed('date'),
    })}
  </div>
</section>`

/** A row that tells what has to be chosen next, if anything. */
export function nextChoice(choices: OrderChoices): TemplateResult | undefined {
  // The customer is asked for before its department, as the department row belongs to the customer
  // that is chosen. Whoever lacks both sees the customer's row first, and the other one at a later
  // drawing.
  if (choices.needsCustomer) {
    return askFor(t('addWorkOrderInfo.txtChooseCustomer'), choices.chooseCustomer)
  }
  // Reached once no customer is needed any more.
  if (choices.needsCusDept) {
    return askFor(t('addWorkOrderInfo.txtChooseCusDept'), choices.chooseCusDept)
  }
  // Undefined tells the caller that neither choice is open, so it can go on to show something
  // else. The order's own department and its date aren't looked at here.
  return undefined
}

/**
 * The function becomes the click handler as it is: it is called without its object, so it must not
 * rely on being called as a method. It also receives the click event, and what it returns isn't
 * used. The text is put in as plain text, so callers translate it beforehand.
 */
export const askFor = (text: string, choose: () => unknown): TemplateResult =>
  html`<button type="button" class="row" @click=${choose}><span>${text}</span></button>`

/** Who worked on it, and for whom it is written. */
export const staffRows = ({ options: { isNew } }: OrderChoices): TemplateResult => html`${pickerRow(
  {
    kind: 'staff',
    label: t('addWorkOrderInfo.lblStaff'),
    key: 'assistId',
    name: 'staffPicker',
    isMultiple: true,
    // Who fills in the form is on the order anyway.
    params: { excludeSelf: 1 },
  },
)}
  ${
    isNew
      ? pickerRow({
          kind: 'staff',
          label: t('addWorkOrderInfo.lblAgentStaff'),
          key: 'agentStaffId',
          name: 'agentStaffPicker',
        })
      : nothing
  }`

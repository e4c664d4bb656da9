// How the form for written work orders looks. Its fields keep what is chosen; which of them are seen is told here.

import { chosenRow, dateRow, pickerRow } from '#blocks/form'
import { html, icon, nothing, type TemplateResult } from '#kit'
import { chooseCompany, getCompany, getLoginInfo, t } from '#runtime'
import type { OrderChoices } from './orderChoices'
import './orderForm.css'

export interface OrderFormView {
  choices: OrderChoices
  /** Written now, and not corrected. */
  isNew: boolean
  /** Everything is there that a save needs; only then it is offered. */
  isReady: boolean
  /** What can't be chosen any more. */
  fixed: { dept: boolean; customer: boolean }
  /** The order's own content; the orders that wait to be submitted fill their list themselves. */
  content: TemplateResult | undefined
  /** Stands in the place of either: what is missing, or on its way. */
  instead: TemplateResult | undefined
}

export function orderFormView(view: OrderFormView): TemplateResult {
  const { choices, isReady, content, instead } = view
  const isStarted = !!choices.known.dept
  return html`<form id="formData">
      <input type="hidden" name="orderId" id="orderId" />
      <input type="hidden" name="gps" id="gps" />
      ${head(view)}
      <section class="card count-card" id="addOrderBox" ?hidden=${!choices.writes}>${instead ?? content}</section>
      ${helpers(view)}
      <section class="card step2" ?hidden=${!isReady || !choices.writes}>
        <h3>${t('addWorkOrderInfo.lblImage')}</h3>
        <div id="orderPhotos"></div>
      </section>
    </form>
    <section class=${instead ? 'card' : ''} id="submitOrderBox" ?hidden=${choices.writes || !(isStarted || instead)}>
      ${instead}
      <div id="tbOrder" ?hidden=${!!instead}></div>
    </section>`
}

function head({ choices, fixed }: OrderFormView): TemplateResult {
  return html`<section class="card">
    <button
      type="button"
      class="order-company"
      id="btnSelectCompany"
      title=${t('addWorkOrderInfo.btnSelectCompany')}
      @click=${switchCompany}
    >
      ${getLoginInfo().comName} ${icon('chevrons-up-down', 16)}
    </button>
    ${chosenRow({
      label: t('addWorkOrderInfo.lblOrderDept'),
      key: 'orderDeptId',
      name: 'orderDeptPicker',
      open: choices.chooseDept,
      isRequired: true,
      isFixed: fixed.dept,
    })}
    <div class="step1" ?hidden=${!choices.known.dept}>
      ${chosenRow({
        label: t('common.lblCusComName'),
        key: 'cusComId',
        name: 'cusComName',
        open: choices.chooseCustomer,
        isRequired: true,
        isFixed: fixed.customer,
      })}
      ${chosenRow({
        label: t('addWorkOrderInfo.lblCusDept'),
        key: 'cusDeptId',
        name: 'cusDeptPicker',
        open: choices.chooseCusDept,
        isRequired: true,
        isFixed: fixed.customer,
        box: 'cusDeptBox',
        isHidden: !choices.known.hasCusDepts,
      })}
      ${dateRow({
        id: 'orderDate',
        label: t('addWorkOrderInfo.lblOrderDate'),
        open: choices.chooseDate,
        isRequired: true,
      })}
    </div>
  </section>`
}

function helpers({ isReady, isNew }: OrderFormView): TemplateResult {
  return html`<section class="card step2" ?hidden=${!isReady}>
    ${pickerRow({
      kind: 'staff',
      label: t('addWorkOrderInfo.lblStaff'),
      key: 'assistId',
      name: 'staffPicker',
      isMultiple: true,
      // Who fills in the form is on the order anyway.
      params: { excludeSelf: 1 },
    })}
    ${
      isNew
        ? pickerRow({
            kind: 'staff',
            label: t('addWorkOrderInfo.lblAgentStaff'),
            key: 'agentStaffId',
            name: 'agentStaffPicker',
          })
        : nothing
    }
  </section>`
}

function switchCompany(): void {
  getCompany(function (result) {
    this.closeDlg()
    const [company] = [result].flat()
    if (company) chooseCompany(company.comId)
  })
}

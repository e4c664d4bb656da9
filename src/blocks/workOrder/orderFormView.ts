// How the form for written work orders looks. Its fields keep what is chosen; which of them are seen is told here.
import { html, icon, nothing, type TemplateResult } from '#kit'
import { chooseCompany, getCompany, getLoginInfo, t } from '#runtime'
import { chosenRow, pickerRow } from '../chosenFields'
import './orderForm.css'

export interface OrderFormView {
  /** A department is chosen. */
  isStarted: boolean
  /** Written now, and not corrected. */
  isNew: boolean
  /** The order is written here; otherwise the orders that wait to be submitted are listed. */
  isWritten: boolean
  /** Everything is there that a save needs; only then it is offered. */
  isReady: boolean
  hasCusDepts: boolean
  /** What can't be chosen any more. */
  fixed: { dept: boolean; customer: boolean }
  lines: TemplateResult
  /** In place of lines and list: that they are being loaded, or why there are none. */
  notice: TemplateResult | undefined
  choose: Record<'dept' | 'customer' | 'cusDept' | 'date', () => unknown>
  touched: () => void
}

export function orderFormView(view: OrderFormView): TemplateResult {
  const { isStarted, isWritten, isReady, lines, notice } = view
  return html`<form id="formData">
      <input type="hidden" name="orderId" id="orderId" />
      <input type="hidden" name="gps" id="gps" />
      ${choices(view)}
      <section class="card count-card" id="addOrderBox" ?hidden=${!isWritten}>${notice ?? lines}</section>
      ${helpers(view)}
      <section class="card step2" ?hidden=${!isReady || !isWritten}>
        <h3>${t('addWorkOrderInfo.lblImage')}</h3>
        <div id="orderPhotos"></div>
      </section>
    </form>
    <section id="submitOrderBox" ?hidden=${isWritten || !(isStarted || notice)}>
      ${notice}
      <div id="tbOrder" ?hidden=${!!notice}></div>
    </section>`
}

function choices({ isStarted, hasCusDepts, fixed, choose }: OrderFormView): TemplateResult {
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
      open: choose.dept,
      isRequired: true,
      isFixed: fixed.dept,
    })}
    <div class="step1" ?hidden=${!isStarted}>
      ${chosenRow({
        label: t('common.lblCusComName'),
        key: 'cusComId',
        name: 'cusComName',
        open: choose.customer,
        isRequired: true,
        isFixed: fixed.customer,
      })}
      ${chosenRow({
        label: t('addWorkOrderInfo.lblCusDept'),
        key: 'cusDeptId',
        name: 'cusDeptPicker',
        open: choose.cusDept,
        isRequired: true,
        isFixed: fixed.customer,
        box: 'cusDeptBox',
        isHidden: !hasCusDepts,
      })}
      <div class="row">
        <label for="orderDate">${t('addWorkOrderInfo.lblOrderDate')}</label>
        <input id="orderDate" name="orderDate" readonly require @click=${choose.date} />
      </div>
    </div>
  </section>`
}

function helpers({ isReady, isWritten, isNew, touched }: OrderFormView): TemplateResult {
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
    <div class="fields" ?hidden=${!isWritten}>
      <label class="field">
        <span>${t('addWorkOrderInfo.lblNote')}</span>
        <textarea id="note" name="note" rows="2" @input=${touched}></textarea>
      </label>
    </div>
  </section>`
}

function switchCompany(): void {
  getCompany(function (result) {
    this.closeDlg()
    const [company] = [result].flat()
    if (company) chooseCompany(company.comId)
  })
}

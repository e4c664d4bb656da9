// In the form of a department that submits what others have written: the orders that wait for it. Only such a
// department loads what it takes to look through them.

import { fieldValue } from '#blocks/form'
import { html, stateBox, type TemplateResult } from '#kit'
import { t } from '#runtime'
import { askFor } from './choicesView'
import type { OrderChoices } from './orderChoices'
import type { FormHandle, OrderContent } from './pieces'
import type { WaitingOrders } from './waitingOrders'

/**
 * Draws one of three states: a prompt for the date, an offer to reload the page, or the element
 * that WaitingOrders fills by itself.
 */
export class WaitingContent implements OrderContent {
  /**
   * Made once and handed to WaitingOrders as its list, so what is rendered into it outlasts each
   * redraw of the form.
   */
  private readonly place = document.createElement('div')
  private state: 'unasked' | 'missing' | 'asked' = 'unasked'
  private orders: WaitingOrders | undefined

  constructor(
    private readonly form: FormHandle,
    private readonly choices: OrderChoices,
    private readonly failure?: string,
  ) {
    this.place.id = 'tbOrder'
  }

  async load(): Promise<void> {
    this.show('asked')
    // A failed import becomes undefined here, so load() doesn't reject and view() can offer the
    // reload.
    const part = await import('./waitingOrders').catch(() => undefined)
    if (!part) return this.show('missing')
    // Kept across loads, because it drops late answers by comparing them with its own last query.
    // The choices go in as functions, since it reads them again whenever it reloads or submits.
    this.orders ??= new part.WaitingOrders({
      list: this.place,
      query: () => this.query,
      deptId: () => fieldValue('orderDeptId'),
      check: () => this.choices.fault,
      question: t('addWorkOrderInfo.msgConfirmSave'),
      failure: this.failure,
    })
    await this.orders.load()
  }

  private show(state: WaitingContent['state']): void {
    this.state = state
    this.form.draw()
  }

  private get query(): Record<string, unknown> | undefined {
    const { choices } = this
    const orderDate = fieldValue('orderDate')
    // Undefined makes WaitingOrders empty its list without asking the server.
    if (choices.needsCustomer || !orderDate || !choices.submits) return undefined
    // A date equal to choices.today goes out as '', another day as chosen; without a deptType,
    // orderType is 0.
    return {
      cusComId: fieldValue('cusComId'),
      orderDate: orderDate === choices.today ? '' : orderDate,
      cusDeptId: fieldValue('cusDeptId'),
      deptId: fieldValue('orderDeptId'),
      orderType: choices.known.dept?.deptType ?? 0,
    }
  }

  view(): TemplateResult {
    if (this.state === 'missing') {
      return stateBox('failed', undefined, () => location.reload())
    }
    if (this.state === 'unasked') {
      return askFor(t('addWorkOrderInfo.txtChooseDate'), this.choices.chooseDate)
    }
    return html`${this.place}`
  }
}

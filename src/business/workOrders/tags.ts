// The marks that an order wears: each kind and each state has one colour, wherever it is shown.
import { html, nothing, type TemplateResult } from '#kit'
import { isCode, t } from '#runtime'
import { canBePaid, isPaid, paymentName } from './mayPay'
import { isCollection, isRewash, orderTypeName, washingTypeName } from './rules'
import type { WorkOrderInfo } from './workOrder'

type Tag = TemplateResult | typeof nothing

const tag = (text: unknown, css = '', id?: string): Tag =>
  text ? html`<span class="tag ${css}" id=${id ?? nothing}>${text}</span>` : nothing

export const typeTag = (order: WorkOrderInfo): Tag =>
  tag(orderTypeName(order), isCollection(order) ? 'tag-active' : 'tag-good')

/** Beside its type: how a collection is to be washed, or how far a delivery is. */
export const stageTag = (order: WorkOrderInfo): Tag =>
  isCollection(order)
    ? tag(washingTypeName(order), isRewash(order) ? 'tag-bad' : '', 'washingTypeBox')
    : tag(order.orderStateName, isCode(order.orderState, 1) ? '' : 'tag-wait', 'orderStateBox')

/** Where there is room for one mark only. */
export const kindTag = (order: WorkOrderInfo): Tag =>
  isRewash(order) ? tag(washingTypeName(order), 'tag-bad') : typeTag(order)

/** Whether and how an order is paid. */
export const paymentTag = (order: WorkOrderInfo): Tag =>
  tag(paymentName(order), canBePaid(order) ? 'tag-wait' : isPaid(order) ? 'tag-good' : '')

export const deletedTag = ({ state }: WorkOrderInfo): Tag =>
  isCode(state, 3) ? tag(t('showWorkOrderInfo.txtDeleted'), 'tag-bad') : nothing

// The work orders of all washing companies, any of which the platform can cancel.
import { chosenRow, dateRangeRow, fieldValue, pickerRow, pickInto, put } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { type Fact, factLines, phoneButton } from '#blocks/record'
import {
  isCollection,
  isDelivery,
  kindTag,
  orderDay,
  orderTypeName,
  stageTag,
  washingTypeName,
  workerIncome,
} from '#business/workOrders'
import {
  approvalTabs,
  cancellation,
  orderKey,
  orderTypeRow,
  type WorkOrderRow,
  withOrder,
} from '#business/workOrders/list'
import { html, nothing } from '#kit'
import { comma, inBrackets, initWindowReady, t, UrlParam } from '#runtime'

/**
 * Texts come from two groups: those of this list, and through `detail` those named after the
 * screen that shows a single order.
 */
const text = (key: string) => t(`allWorkOrders.${key}`)
const detail = (key: string) => t(`showWorkOrderInfo.${key}`)

/** To the server, all washing companies. */
const everybody = -1
/**
 * The one place that names the customer's two fields. The row, its picker and the reset after a
 * change of company all use it, so they stay in step.
 */
const customer = { key: 'cusComId', name: 'cusComName' }

initWindowReady({
  plusReady() {
    // Values in this window's address become the first query, so the list can be opened already
    // narrowed to a period, a customer or a type.
    const { startDate, endDate, cusComId, orderType } = UrlParam.texts()
    new ListScreen<WorkOrderRow>({
      url: '/washing/workOrderInfo/ajax/loadWorkOrderInfoList',
      key: orderKey,
      tabs: approvalTabs().map((tab, index) => ({ ...tab, text: text(`tab${index}`) })),
      waits: text('txtAskFirst'),
      queryTitle: t('listWorkOrderInfo.dlgTitle'),
      query: html`${dateRangeRow()}
        ${pickerRow({
          kind: 'company',
          label: text('lblCompany'),
          key: 'comId',
          name: 'washingComName',
          // The customer was another company's.
          chosen: () => [customer.key, customer.name].map((id) => put(id, '')),
        })}
        ${chosenRow({
          ...customer,
          label: t('common.lblCusComName'),
          open: () =>
            pickInto('customer', customer, { params: { comId: fieldValue('comId') || everybody } }),
        })}
        ${orderTypeRow()}`,
      presets: { startDate, endDate, cusComId, orderType },
      // An empty date is left out altogether, since spreading an empty string or `undefined` adds
      // no key. `cusComId` is sent even when empty, and `comId` falls back to -1. Order matters:
      // the tab's parameters override the dates, and the keys after them override the tab's. With
      // nothing filled in, the request holds the tab's parameters, `cusComId: ''`, `showAll: 1`
      // and `comId: -1`.
      params: ({ startDate, endDate, cusComId = '', comId, orderType }, tab) => ({
        ...(startDate && { startDate }),
        ...(endDate && { endDate }),
        ...tab.params,
        cusComId,
        orderType,
        showAll: 1,
        comId: comId || everybody,
      }),
      row,
      open: (order) => withOrder('/html/washing/workOrderInfo/showWorkOrderInfo.html', order),
      deletion: cancellation({ sys: 1 }),
      empty: t('listWorkOrderInfo.msgEmpty'),
    })
  },
})

/**
 * Company and department are filtered before they are joined, so a missing department leaves no
 * stray dash. The washing type is `false` for orders that aren't collections, and the stage shows
 * only on deliveries. `approval` adds either no facts or three.
 */
function row(order: WorkOrderRow) {
  const { cusComName, cusDeptName, createTime, submitDeptName, totalQty, cusAddress } = order
  const facts: Fact[] = [
    [detail('lblOrderDate'), orderDay(order)],
    [detail('lblCreateTime'), createTime],
    [detail('lblSubmiter'), staff(order)],
    [detail('lblSubmitDept'), submitDeptName],
    [text('lblWashingType'), isCollection(order) && washingTypeName(order)],
    [t('allWorkOrders.lblQty', { kind: orderTypeName(order) }), totalQty],
    [text('lblIncome'), income(order)],
    ...approval(order),
    [text('lblAddress'), cusAddress],
  ]
  // Only the first of the staff gets the phone button. With no list or an empty one, the `{}`
  // keeps this line from throwing and both values are undefined.
  const { loginName, nickname } = order.assistList?.[0] ?? {}
  return html`<div>
      <h2>
        ${[cusComName, cusDeptName].filter(Boolean).join(' - ')} ${kindTag(order)}
        ${isDelivery(order) ? stageTag(order) : nothing}
      </h2>
      ${factLines(facts)}
    </div>
    ${phoneButton(loginName, nickname)}`
}

/** Whoever comes first answers for the order, and can be called. */
const staff = ({ assistList }: WorkOrderRow) =>
  (assistList ?? [])
    .map(({ nickname, loginName }, index) =>
      index ? nickname : [nickname, inBrackets(loginName)].join(''),
    )
    .join(comma('、'))

/** Of each who worked on it. */
const income = (order: WorkOrderRow) =>
  workerIncome(order, { ...order, workerCount: order.assistList?.length ?? 0 })

function approval(order: WorkOrderRow): Fact[] {
  const { checkState, checkStateName, checkNickname, submitDeptName, checkTime } = order
  // Written as "not above 0" so that a missing state ends here too: `Number(undefined)` is NaN,
  // which fails every comparison. A state of `'1'` passes, `'0'` doesn't.
  if (!(Number(checkState) > 0)) return []
  // The name is tested first, so that without one there are no brackets standing alone.
  return [
    [text('lblCheckState'), checkStateName],
    [text('lblCheckUser'), checkNickname && checkNickname + inBrackets(submitDeptName)],
    [t('checkWorkOrderInfo.lblLogCheckTime'), checkTime],
  ]
}

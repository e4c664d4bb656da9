// A saved work order is corrected. What can be changed is decided once, by the department that it was loaded for: the
// order itself, or, where a department submits what others have written, who worked on it.

import { fieldValue, put } from '#blocks/form'
import { lineTable } from '#blocks/record'
import {
  countTitle,
  orderDay,
  orderLines,
  rememberForm,
  type WorkOrderInfo,
  workOrderCall,
} from '#business/workOrders'
import type { TemplateResult } from '#kit'
import {
  askAside,
  type DeptEntry,
  deptOf,
  enter,
  getLoginStaffId,
  isCode,
  loadRecord,
  renew,
  type Screen,
  type Texts,
  t,
  UrlParam,
  unedited,
  valuesOf,
} from '#runtime'
import { CountedLines } from './countedLines'
import { leaveForm } from './leaveForm'
import { type Choice, OrderChoices } from './orderChoices'
import { OrderForm } from './orderForm'
import { OrderPhotos } from './orderPhotos'
import type { OrderSaving, SavedOrder } from './pieces'
import { WaitingContent } from './waitingContent'

interface CorrectionOptions {
  /** The order may also go to another department. */
  changesDept?: boolean
  /** A department that submits others' orders may say who worked on this one. */
  changesWorkers?: boolean
  /** A customer that is missing can be added while choosing one. */
  addsCustomers?: boolean
  /** What the customer has stands first among the products to add, and no name can be given twice. */
  offersOwnProducts?: boolean
  /** Speaks of changing the order; otherwise of submitting it, as where it is written. */
  saysChange?: boolean
  goesBack?: boolean
}

export function correction(options: CorrectionOptions = {}): Screen {
  const { changesDept, changesWorkers, addsCustomers, offersOwnProducts } = options
  const screen: OrderForm = new OrderForm(async (form, draft) => {
    rememberForm('byHand')
    const saved = draft?.saved ?? (await loadOrder(screen.plusReady))
    if (!saved) return undefined
    const { data: order } = saved
    const dept = deptFor(saved)
    const known = draft?.known ?? { dept, hasCusDepts: !!order.cusDeptName }
    const common = { saved, fields: fieldsOf(order) }
    const failure = t('addWorkOrderInfo.msgSystemError')
    const fixed: Choice[] = changesDept || !order.submitDeptId ? [] : ['dept']

    if (!isCode(dept.opType, 1)) {
      const choices = new OrderChoices(form, { fixed, addsCustomers }, known)
      const lines = new CountedLines(form, choices, saved, offersOwnProducts)
      const photos = new OrderPhotos(photosOf(order))
      return {
        ...common,
        choices,
        lines,
        waiting: new WaitingContent(form, choices, failure),
        photos,
        saving: savingWith(options, {
          call: 'updateWorkOrderInfo',
          takeUp: () => takeUp(saved, { choices, lines, photos }),
        }),
      }
    }

    fixed.push('customer')
    if (changesWorkers) fixed.push('date')
    const choices = new OrderChoices(form, { fixed, isOffered: submitsOrders }, known)
    return {
      ...common,
      choices,
      lines: { view: () => writtenLines(saved.data), isFilled: false },
      ...(changesWorkers
        ? {
            saving: savingWith(options, {
              call: 'updateSubmitOrder',
              data: submission,
              takeUp: () => takeUp(saved, { choices }),
            }),
          }
        : { waiting: new WaitingContent(form, choices, failure) }),
    }
  })
  return screen
}

const submitsOrders = (dept: DeptEntry): boolean => isCode(deptOf(dept)?.opType, 1)

const loadCall = workOrderCall('loadWorkOrderInfo')

function addressed() {
  const { orderId, submitId } = UrlParam.texts()
  return { orderId, submitId }
}

const loadOrder = (again: () => unknown): Promise<SavedOrder | undefined> =>
  loadRecord<WorkOrderInfo>(document.querySelector('main')!, loadCall, addressed(), again)

/** The department that it was written for. Without its record the order tells whether that collects or delivers. */
const deptFor = ({ data: order, deptInfo }: SavedOrder) => ({
  deptType: order.orderType,
  ...deptInfo,
})

const rules = {
  together: [
    ['orderDeptId', 'orderDeptPicker'],
    // A department means nothing without its customer.
    ['cusComId', 'cusComName', 'cusDeptId', 'cusDeptPicker'],
  ],
  isList: (name: string) => name === 'assistId' || name === 'staffPicker',
}

interface Written {
  choices: OrderChoices
  /** What can be counted anew. */
  lines?: CountedLines
  photos?: OrderPhotos
}

/** The call takes the order whole: what nobody has touched here is to be as others have corrected it meanwhile. */
async function takeUp(saved: SavedOrder, { choices, lines, photos }: Written): Promise<void> {
  const answer = await askAside<WorkOrderInfo>(loadCall, addressed())
  if (!answer?.data) return
  const { data: order, deptInfo } = answer as SavedOrder
  const now = fieldsOf(order)
  const here = Object.fromEntries(Object.keys(now).map((id) => [id, fieldValue(id)]))
  const edit = enter(unedited(fieldsOf(saved.data)), here, rules)
  const values = valuesOf(renew(edit, now, rules))
  for (const [id, value = ''] of Object.entries(values)) if (value !== here[id]) put(id, value)
  if (values.orderDeptId === now.orderDeptId) choices.known.dept = deptFor(answer)
  choices.known.hasCusDepts = !!values.cusDeptPicker
  photos?.takeUp(photosOf(order))
  lines?.takeUp(order)
  Object.assign(saved, { data: order, deptInfo })
}

/** Who corrects the order is on it anyway; the others are named. */
function fieldsOf(order: WorkOrderInfo): Texts {
  const others = (order.assistList ?? []).filter(
    ({ staffId }) => String(staffId) !== String(getLoginStaffId()),
  )
  const fields = {
    orderId: order.orderId,
    gps: order.gps,
    cusComId: order.cusComId,
    cusComName: order.cusComName,
    cusDeptId: order.cusDeptId,
    cusDeptPicker: order.cusDeptName,
    orderDeptId: order.submitDeptId,
    orderDeptPicker: order.submitDeptName,
    orderDate: orderDay(order),
    assistId: others.map(({ staffId }) => staffId).join(),
    staffPicker: others.map(({ nickname }) => nickname).join(),
  }
  return Object.fromEntries(Object.entries(fields).map(([id, value]) => [id, String(value ?? '')]))
}

const photosOf = ({ orderImage }: WorkOrderInfo): string[] =>
  String(orderImage ?? '')
    .split(',')
    .filter(Boolean)

/** What others have written, as it stays. */
const writtenLines = (order: WorkOrderInfo): TemplateResult =>
  lineTable(orderLines(order), [
    { title: t('common.thProduct'), value: ({ productName }) => productName },
    { title: countTitle(order), kind: 'count', sum: true, value: ({ getCount }) => getCount },
  ])

/** Who worked on the order for the department that submits it. */
const submission = () => ({
  submitId: UrlParam.texts().submitId,
  orderId: fieldValue('orderId'),
  deptId: fieldValue('orderDeptId'),
  staffId: fieldValue('assistId').split(','),
})

const savingWith = (
  { saysChange, goesBack }: CorrectionOptions,
  request: Pick<OrderSaving, 'call' | 'data' | 'takeUp'>,
): OrderSaving => ({
  ...request,
  failure: t('addWorkOrderInfo.msgSystemError'),
  question: t(saysChange ? 'addWorkOrderInfo.msgConfirmChange' : 'addWorkOrderInfo.msgConfirmEdit'),
  after() {
    const message = saysChange ? 'msgChangeSuccess' : 'msgSaveSuccess'
    return leaveForm(t(`addWorkOrderInfo.${message}`), goesBack)
  },
})

// A saved work order is corrected. What can be changed is decided once, by the department that it was loaded for: the
// order itself, or, where a department submits what others have written, who worked on it.

import { fieldValue, put } from '#blocks/form'
import { lineTable } from '#blocks/record'
import {
  countTitle,
  orderDay,
  orderLines,
  rememberForm,
  type SubmitOrder,
  type WorkOrderInfo,
  workOrderCall,
} from '#business/workOrders'
import { sideRecord } from '#business/workOrders/view'
import { alert, confirm, type TemplateResult } from '#kit'
import {
  acceptNews,
  askAside,
  type DeptEntry,
  deptOf,
  enter,
  fact,
  getLoginStaffId,
  goBack,
  hear,
  isCode,
  load,
  loadRecord,
  newsIn,
  type Screen,
  type Texts,
  t,
  UrlParam,
  unedited,
} from '#runtime'
import { CountedLines } from './countedLines'
import { leaveForm } from './leaveForm'
import { type Choice, OrderChoices } from './orderChoices'
import { OrderForm, type SavedOrder } from './orderForm'
import { OrderPhotos } from './orderPhotos'
import { takeOverCounts } from './othersCounts'
import type { FormHandle, OrderSaving } from './pieces'
import { WaitingContent } from './waitingContent'

interface CorrectionOptions {
  /** The order may also go to another department. */
  changesDept?: boolean
  /** A department that submits others' orders may say who worked on this one. */
  changesWorkers?: boolean
  /** A customer that is missing can be added while choosing one. */
  addsCustomers?: boolean
  /** Speaks of changing the order; otherwise of submitting it, as where it is written. */
  saysChange?: boolean
  goesBack?: boolean
}

export function correction(options: CorrectionOptions = {}): Screen {
  const { changesDept, changesWorkers, addsCustomers } = options
  const screen: OrderForm = new OrderForm(async (form, draft) => {
    rememberForm('byHand')
    const saved = draft?.saved ?? (await loadOrder(screen.plusReady))
    if (!saved) return undefined
    const { data: order, deptInfo: dept } = saved
    const known = draft?.known ?? { dept, hasCusDepts: !!order.cusDeptName }
    const common = { saved, fields: fieldsOf(order) }
    const failure = t('addWorkOrderInfo.msgSystemError')
    const fixed: Choice[] = changesDept || !dept ? [] : ['dept']

    if (!isCode(dept?.opType, 1)) {
      const choices = new OrderChoices(form, { fixed, addsCustomers }, known)
      const lines = new CountedLines(form, choices, order)
      const photos = new OrderPhotos(photosOf(order))
      return {
        ...common,
        choices,
        lines,
        waiting: new WaitingContent(form, choices, failure),
        photos,
        saving: savingWith(options, {
          call: 'updateWorkOrderInfo',
          ...lookAgain(form, saved, { choices, lines, photos }),
        }),
      }
    }

    fixed.push('customer')
    if (changesWorkers) fixed.push('date')
    const choices = new OrderChoices(form, { fixed, isOffered: submitsOrders }, known)
    return {
      ...common,
      choices,
      lines: { view: () => writtenLines(order), isFilled: true },
      ...(changesWorkers
        ? {
            saving: savingWith(options, {
              call: 'updateSubmitOrder',
              data: submission,
              ...lookAgain(form, saved, { choices }),
            }),
          }
        : { waiting: new WaitingContent(form, choices, failure) }),
    }
  })
  return screen
}

const submitsOrders = (dept: DeptEntry): boolean => isCode(deptOf(dept)?.opType, 1)

function loadOrder(again: () => unknown): Promise<SavedOrder | undefined> {
  const { orderId, submitId } = UrlParam.texts()
  const main = document.querySelector('main')!
  return loadRecord<WorkOrderInfo>(
    main,
    workOrderCall('loadWorkOrderInfo'),
    { orderId, submitId },
    again,
  )
}

/** The choices of the form: where their keys and names stand, and what they are called. */
const choiceFields = [
  ['orderDeptId', 'orderDeptPicker', 'addWorkOrderInfo.lblOrderDept'],
  ['cusComId', 'cusComName', 'common.lblCusComName'],
  ['cusDeptId', 'cusDeptPicker', 'addWorkOrderInfo.lblCusDept'],
  ['orderDate', 'orderDate', 'addWorkOrderInfo.lblOrderDate'],
  ['assistId', 'staffPicker', 'addWorkOrderInfo.lblStaff'],
] as const

const rules = {
  together: [
    ['orderDeptId', 'orderDeptPicker'],
    // A department means nothing without its customer.
    ['cusComId', 'cusComName', 'cusDeptId', 'cusDeptPicker'],
    ['orderDate'],
    ['assistId', 'staffPicker'],
  ],
  isList: (name: string) => name === 'assistId' || name === 'staffPicker',
}

interface Written {
  choices: OrderChoices
  /** What can be counted anew. */
  lines?: CountedLines
  photos?: OrderPhotos
}

/**
 * The call takes the order whole: it would undo what somebody else has corrected since it was loaded. What nobody has
 * touched here is taken over; the user hears of all of it.
 */
function lookAgain(
  form: FormHandle,
  saved: SavedOrder,
  { choices, lines, photos }: Written,
): Pick<OrderSaving, 'isCurrent' | 'hears'> {
  saved.tried ??= { edit: unedited(fieldsOf(saved.data)), counts: [] }
  const { tried } = saved
  const wasAgreed = isCode(saved.data.applyState, 2)
  const hears = (news: 'sent' | 'refused') => {
    const { edit, counts } = tried
    tried.edit = hear(edit, news, rules)
    const rows = lines?.rows.map((row) => ({ ...row })) ?? []
    tried.counts = news === 'sent' ? [...counts, rows] : counts.slice(0, -1)
  }
  const isCurrent = async () => {
    const { orderId, submitId } = UrlParam.texts()
    // What was agreed to when the form was opened is the server's to judge: a try without an answer may have used it up.
    if (!wasAgreed && !(await isOpen(orderId!))) return false
    const answer = await load<WorkOrderInfo>(workOrderCall('loadWorkOrderInfo'), {
      orderId,
      submitId,
    })
    if (!answer?.data) return false
    const { data: order, deptInfo: dept } = answer as SavedOrder
    const now = fieldsOf(order)
    const here = rules.together.flat().map((id) => [id, fieldValue(id)])
    const edit = enter(tried.edit, Object.fromEntries(here), rules)
    const changed = newsIn(edit, now, rules)
    tried.edit = acceptNews(edit, now, rules)
    const news: string[] = []
    for (const [key, name, label] of choiceFields) {
      if (!changed.includes(key)) continue
      news.push(fact(t(label), now[name] || t('record.txtNone')))
      const values = { ...now, ...tried.edit.typed }
      put(key, values[key] ?? '')
      put(name, values[name] ?? '')
      if (key === 'orderDeptId') choices.known.dept = dept
      if (key === 'cusComId') choices.known.hasCusDepts = !!values.cusDeptPicker
    }
    photos?.takeOver(photosOf(order))
    if (lines) {
      const [before, after] = lines.renew(order)
      const sent = tried.counts.flat()
      news.push(...takeOverCounts(lines.rows, { before, sent, now: after }))
    }
    Object.assign(saved, { data: order, deptInfo: dept })
    if (!news.length) return true
    form.changed()
    await alert([t('record.msgChanged'), ...news])
    return false
  }
  return { isCurrent, hears }
}

/** Whether the order may still be corrected: once it is decided about, only after a change was agreed to. */
async function isOpen(orderId: string): Promise<boolean> {
  const answer = await askAside<WorkOrderInfo>(workOrderCall('loadMainWorkOrderInfo'), { orderId })
  if (!answer) return true
  const submit = sideRecord<SubmitOrder>(answer, 'rec')
  const isDecided = Number(submit?.checkState) > 0
  if (!isDecided || isCode(answer.data?.applyState, 2)) return true
  const decision = t('checkWorkOrderInfo.msgDecided', {
    customer: answer.data?.cusComName,
    name: submit!.checkUserName || t('checkWorkOrderInfo.lblLogCheckSystemName'),
    result: submit!.checkStateName,
  })
  // What is typed is lost by leaving; who stays can save it once the change is agreed to.
  const leaves = await confirm([decision, t('addWorkOrderInfo.msgApplyFirst')], {
    ok: t('checkWorkOrderInfo.btnBack'),
    cancel: t('save.btnStay'),
  })
  if (leaves) goBack()
  return false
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
  request: Pick<OrderSaving, 'call' | 'data' | 'isCurrent' | 'hears'>,
): OrderSaving => ({
  ...request,
  failure: t('addWorkOrderInfo.msgSystemError'),
  question: t(saysChange ? 'addWorkOrderInfo.msgConfirmChange' : 'addWorkOrderInfo.msgConfirmEdit'),
  after() {
    const message = saysChange ? 'msgChangeSuccess' : 'msgSaveSuccess'
    return leaveForm(t(`addWorkOrderInfo.${message}`), goesBack)
  },
})

// The choices at the head of a work order: the department it is written for, the customer, one of its departments, and
// the day. What they mean for the order is told here; what stands below them is not their affair.

import { fieldValue, pickDateInto, pickDeptInto, pickInto, put } from '#blocks/form'
import type { CusRef } from '#business/companies'
import type { DeptInfo } from '#business/staff'
import { isOutOfBalance } from '#business/workOrders'
import { alert } from '#kit'
import { askAside, type DeptOptions, format, isCode, isZero, load, loadDepts, t } from '#runtime'
import type { FormHandle } from './pieces'

/** What is known of the choices besides the fields that hold them. */
export interface KnownChoices {
  /** The washing company's department. */
  dept?: Partial<DeptInfo>
  /** What is agreed with the customer; `cusRef` is missing when nothing is. */
  terms?: { cusRef?: Partial<CusRef> }
  hasCusDepts: boolean
  /** The user has chosen the day: it stays, whoever the customer is. */
  isDayChosen?: boolean
  /** How many milliseconds the server's clock is ahead of the device's. */
  clockAhead?: number
}

export type Choice = 'dept' | 'customer' | 'date'

interface ChoiceOptions {
  /** Of a new order, whose day is today, and whose choices open one after the other. */
  isNew?: boolean
  /** What stands as it is. */
  fixed?: Choice[]
  /** The departments that the order may be for. */
  isOffered?: DeptOptions['isOffered']
  /** A customer that is missing can be added while choosing one. */
  addsCustomers?: boolean
}

export class OrderChoices {
  constructor(
    private readonly form: FormHandle,
    readonly options: ChoiceOptions = {},
    public known: KnownChoices = { hasCusDepts: false },
  ) {}

  // What follows from them

  /** Departments that don't collect deliver. */
  get isDelivery(): boolean {
    const { dept } = this.known
    return !!dept && !isZero(dept.deptType)
  }

  /** The department writes no orders; it submits those that others have written for it. */
  get submits(): boolean {
    return isCode(this.known.dept?.opType, 1)
  }

  get needsCustomer(): boolean {
    return !fieldValue('cusComId')
  }

  get needsCusDept(): boolean {
    return this.known.hasCusDepts && !fieldValue('cusDeptId')
  }

  /** Why nothing may be written for the customer, as far as its terms are known. */
  get termsFault(): string | undefined {
    const { terms, dept } = this.known
    if (!terms) return undefined
    if (!terms.cusRef) return t('addWorkOrderInfo.msgNoCustomerRef')
    const isBlocked = isCode(dept?.deptType, 1) && isOutOfBalance(terms.cusRef)
    return isBlocked ? t('addWorkOrderInfo.msgCustomerBalanceError') : undefined
  }

  /** What keeps an order from being saved or submitted, if anything. */
  get fault(): string | undefined {
    const isAhead = fieldValue('orderDate') > this.today
    return this.termsFault ?? (isAhead ? t('addWorkOrderInfo.msgOrderDateError') : undefined)
  }

  /** By the server's clock, as soon as it is known. */
  get now(): Date {
    return new Date(Date.now() + (this.known.clockAhead ?? 0))
  }

  get today(): string {
    return format(this.now, 'yyyy-MM-dd')
  }

  isFixed(choice: Choice): boolean {
    return !!this.options.fixed?.includes(choice)
  }

  // What a tap on their fields does

  chooseDept = async (): Promise<void> => {
    const { isOffered, isNew } = this.options
    const fields = { key: 'orderDeptId', name: 'orderDeptPicker' }
    this.known.dept = await pickDeptInto(fields, {}, isOffered)
    this.form.draw()
    if (this.isFixed('customer')) return this.form.showContent()
    // Whether the customer may have anything delivered is asked anew for each department.
    if (!this.needsCustomer) this.lookUpCustomer()
    if (isNew) this.chooseCustomer()
  }

  chooseCustomer = async (): Promise<void> => {
    const { isNew = false, addsCustomers } = this.options
    const before = fieldValue('cusComId')
    const params = addsCustomers ? { canAdd: 1 } : {}
    await pickInto('customer', { key: 'cusComId', name: 'cusComName' }, { params })
    if (fieldValue('cusComId') !== before) {
      put('cusDeptId', '')
      put('cusDeptPicker', '')
      this.known.hasCusDepts = false
    } else if (!isNew && !this.termsFault) return
    await this.lookUpCustomer()
  }

  chooseCusDept = async (): Promise<void> => {
    const cusComId = fieldValue('cusComId')
    await pickDeptInto({ key: 'cusDeptId', name: 'cusDeptPicker' }, { cusComId })
    await this.form.showContent()
  }

  chooseDate = async (): Promise<void> => {
    if ((await pickDateInto('orderDate', { max: this.today })) === undefined) return
    this.known.isDayChosen = true
    if (this.submits) await this.form.showContent()
  }

  /** What is agreed with the customer, and which departments it has; then what is written or submitted for it. */
  lookUpCustomer = async (): Promise<void> => {
    const { known, form } = this
    const comId = fieldValue('cusComId')
    known.terms = undefined
    const url = '/company/companyInfo/ajax/loadCompanyInfo'
    const company = await form.load(async (options) => {
      if (this.options.isNew) return load<KnownChoices['terms']>(url, { comId }, options)
      // A correction goes on without them.
      return (await askAside<KnownChoices['terms']>(url, { comId })) ?? 'unknown'
    })
    if (!company) return
    if (company !== 'unknown') known.terms = { cusRef: company.data?.cusRef }
    if (this.termsFault) {
      form.draw()
      return alert(this.termsFault)
    }
    const depts = await form.load((options) => loadDepts({ cusComId: comId }, options))
    if (!depts) return
    if (Number(depts.time)) known.clockAhead = Number(depts.time) - Date.now()
    known.hasCusDepts = !!depts.data?.length
    if (this.options.isNew && !known.isDayChosen) put('orderDate', this.today)
    if (this.needsCusDept) form.draw()
    else await form.showContent()
  }
}

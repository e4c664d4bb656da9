// The choices at the head of a written work order: the department it is written for, the customer, one of its
// departments, and the day. What they mean for the order is told here; what the form makes of them is its own affair.

import { fieldValue, pickDateInto, pickDeptInto, pickInto, put } from '#blocks/form'
import type { CusRef } from '#business/companies'
import type { DeptInfo } from '#business/staff'
import { isOutOfBalance } from '#business/workOrders'
import { alert } from '#kit'
import { type DeptEntry, format, isCode, t } from '#runtime'
import type { ContentLoader } from './contentLoader'

/** What is known of the choices besides the fields that hold them. */
export interface KnownChoices {
  /** The washing company's department. */
  dept?: Partial<DeptInfo>
  /** What is agreed with the customer; `cusRef` is missing when nothing is. */
  terms?: { cusRef?: Partial<CusRef> }
  hasCusDepts: boolean
  /** How many milliseconds the server's clock is ahead of the device's. */
  clockAhead?: number
}

export interface OrderChoicesOptions {
  /** A new order is of today, and the choice of its customer follows by itself on that of the department. */
  isNew: boolean
  loader: ContentLoader
  redraw: () => void
  /** Runs before anything is loaded for another customer. */
  onOtherCustomer: () => Promise<void>
  onDate: () => unknown
  /** All is chosen that the order's content depends on. */
  onComplete: () => unknown
  /** A customer that is missing can be added while choosing one. */
  addsCustomers?: boolean
}

export class OrderChoices {
  known: KnownChoices = { hasCusDepts: false }
  /** Until the user chooses another day for this customer. */
  private takesToday = false

  constructor(private readonly options: OrderChoicesOptions) {}

  // What follows from them

  /** Departments that don't collect deliver. */
  get isDelivery(): boolean {
    const { dept } = this.known
    return !!dept && !isCode(dept.deptType, 0)
  }

  /** The department writes no orders; it submits those that others have written for it. */
  get submits(): boolean {
    return isCode(this.known.dept?.opType, 1)
  }

  get writes(): boolean {
    return !!this.known.dept && !this.submits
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

  get dateFault(): string | undefined {
    return fieldValue('orderDate') > this.today
      ? t('addWorkOrderInfo.msgOrderDateError')
      : undefined
  }

  /** By the server's clock, as soon as it is known. */
  get now(): Date {
    return new Date(Date.now() + (this.known.clockAhead ?? 0))
  }

  get today(): string {
    return format(this.now, 'yyyy-MM-dd')
  }

  // What a tap on their fields does

  chooseDept = async (): Promise<void> => {
    this.known.dept = await pickDeptInto({ key: 'orderDeptId', name: 'orderDeptPicker' })
    this.options.redraw()
    // Whether the customer may have anything delivered is asked anew for each department.
    if (!this.needsCustomer) this.loadCustomer()
    if (this.options.isNew) this.chooseCustomer()
  }

  chooseCustomer = async (): Promise<void> => {
    const { isNew, loader, onOtherCustomer, addsCustomers } = this.options
    const before = fieldValue('cusComId')
    const params = addsCustomers ? { canAdd: 1 } : {}
    await pickInto('customer', { key: 'cusComId', name: 'cusComName' }, { params })
    if (fieldValue('cusComId') !== before) {
      put('cusDeptId', '')
      put('cusDeptPicker', '')
      this.known.hasCusDepts = false
      this.takesToday = isNew
      await onOtherCustomer()
      await this.loadCustomer()
    } else if (loader.notice || this.termsFault) {
      await this.loadCustomer()
    }
  }

  chooseCusDept = async (): Promise<void> => {
    const before = fieldValue('cusDeptId')
    const cusComId = fieldValue('cusComId')
    await pickDeptInto({ key: 'cusDeptId', name: 'cusDeptPicker' }, { cusComId })
    if (fieldValue('cusDeptId') !== before || this.options.loader.notice) this.options.onComplete()
  }

  chooseDate = async (): Promise<void> => {
    if ((await pickDateInto('orderDate', { max: this.today })) === undefined) return
    this.takesToday = false
    this.options.onDate()
  }

  /** What is agreed with the customer, and which departments it has. */
  private loadCustomer = async (): Promise<void> => {
    const { known } = this
    const { loader, redraw, onComplete } = this.options
    const comId = fieldValue('cusComId')
    known.terms = undefined
    const company = await loader.load<KnownChoices['terms']>(
      '/company/companyInfo/ajax/loadCompanyInfo',
      { comId },
      this.loadCustomer,
    )
    if (!company) return
    known.terms = { cusRef: company.data?.cusRef }
    if (this.termsFault) {
      redraw()
      return alert(this.termsFault)
    }
    const depts = await loader.load<DeptEntry[]>(
      '/company/deptInfo/ajax/loadDeptInfoListForPicker',
      { comId, pageSize: 100 },
      this.loadCustomer,
    )
    if (!depts) return
    if (Number(depts.time)) known.clockAhead = Number(depts.time) - Date.now()
    known.hasCusDepts = !!depts.data?.length
    if (this.takesToday) put('orderDate', this.today)
    this.takesToday = false
    if (this.needsCusDept) redraw()
    else await onComplete()
  }
}

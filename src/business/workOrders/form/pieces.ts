// What the pieces of an order's form know of the form, and what the form expects of them.
import type { DeptInfo } from '#business/staff'
import type { WorkOrderInfo } from '#business/workOrders'
import type { TemplateResult } from '#kit'
import type { Answer, Held, LoadOptions, SaveOptions, Stores } from '#runtime'

/** The form, as far as its pieces know it. */
export interface FormHandle {
  /** Draws the form anew. */
  draw(): void
  /** The same after something was entered, which is kept from now on. */
  changed(): void
  /** Says in the place of the content that something is on its way. An answer that comes too late is dropped. */
  load<T>(ask: (options: LoadOptions) => Promise<T | undefined>): Promise<T | undefined>
  /** All is chosen that the content depends on. */
  showContent(): Promise<void>
}

/** What stands below the choices. */
export interface OrderContent {
  /** Fetches what the choices lead to; missing where everything is there from the start. */
  load?(): Promise<void>
  view(): TemplateResult
}

/** What an order is made of. */
export interface OrderLines extends OrderContent {
  /** What keeps them from being saved, if anything. */
  readonly fault?: string
  /** What changes by itself, like linen under a reader. */
  readonly holds?: Held | undefined
  /** As they are sent beside the form's own fields. */
  readonly fields?: Record<string, unknown>
  /** They don't follow the chosen customer yet: the page may have been loaded again in the middle of it. */
  readonly isBehind?: boolean
  /** Whether somebody would have to enter them again. */
  readonly isFilled: boolean
  /** What a page that is loaded again needs to show them as they were. */
  readonly draft?: unknown
  restore?(draft: unknown): void
}

/** An order as the server had it last, with the department that it was written for. */
export interface SavedOrder {
  data: WorkOrderInfo
  deptInfo?: Partial<DeptInfo>
}

/** What saving does. */
export interface OrderSaving {
  call: string
  /** The last question before the order goes out. */
  question: string
  /** Of a saved order: takes up what others have changed since it was loaded. */
  takeUp?: () => Promise<void>
  /** What is sent; the form with its lines unless told otherwise. */
  data?: () => Record<string, unknown>
  stores?: Stores
  /** What a failure is called, if not a network error. */
  failure?: string
  /** The server's own question, where plain words don't say what a yes does. */
  ask?: SaveOptions<unknown>['ask']
  after: (saved: Answer) => unknown
}

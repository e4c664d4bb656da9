// Whom packs are for: a customer, or one of its departments where it has any; and what it is owed.
import { pick } from '#blocks/form'
import type { ProductInfo, ProductToPack } from '#business/products'
import { loadOwedCustomers } from '#business/products'
import { alert } from '#kit'
import { askDepts, type DeptEntry, getDept, isOk, networkError } from '#runtime'

/** What is known of a product depends on what the screen asks for. */
export type OwedProduct = ProductInfo & Partial<ProductToPack>

export interface RecipientOptions {
  loadProducts: (owner: {
    cusComId: string
    cusDeptId: string
  }) => Promise<OwedProduct[] | undefined>
  /** Orders are for whole customers only. */
  hasNoDepts?: boolean
  /** The choice opens by itself: of all customers, or with those marked who wait for their linen. */
  opens?: 'all' | 'owed'
  changed: () => void
}

export interface Chosen {
  cusComId: string
  cusComName: string
  cusDeptId: string
  cusDeptName: string
}

const nobody: Chosen = { cusComId: '', cusComName: '', cusDeptId: '', cusDeptName: '' }

export class Recipient {
  chosen = nobody
  products: OwedProduct[] = []
  state: 'loading' | 'failed' | 'ready' = 'ready'
  /** Nothing until they are known. */
  private depts: DeptEntry[] | undefined
  private owed: number[] = []
  /** The choice has been opened, or made before the page was loaded again. */
  private isAsked = false
  private loads = 0

  constructor(private readonly options: RecipientOptions) {}

  get hasDepts(): boolean {
    return !!this.depts?.length
  }

  /** Whether it is known if a department has to be chosen; asks again where no answer had come. */
  async isKnown(): Promise<boolean> {
    if (!this.depts) await this.load()
    if (!this.depts) await alert(networkError())
    return !!this.depts
  }

  async begin(): Promise<void> {
    const { opens } = this.options
    if (!opens) return
    const owed = opens === 'owed' ? await loadOwedCustomers() : []
    if (owed) this.owed = owed
    if (owed && !this.isAsked) this.choose()
  }

  choose = async (): Promise<void> => {
    this.isAsked = true
    const params = { cusComId: this.chosen.cusComId, oweCusIds: this.owed.join() }
    const [{ comId, comName }] = await pick('customer', { params })
    if (String(comId) !== this.chosen.cusComId) {
      this.chosen = { ...nobody, cusComId: String(comId), cusComName: comName }
      this.depts = undefined
    }
    await this.load()
  }

  chooseDept = async (): Promise<void> => {
    const { cusComId } = this.chosen
    await getDept({ params: { cusComId } }, ({ value, text }) => {
      if (cusComId !== this.chosen.cusComId) return
      this.chosen = { ...this.chosen, cusDeptId: String(value), cusDeptName: text }
      this.load()
    })
  }

  restore(chosen: Chosen): void {
    this.chosen = chosen
    this.isAsked = !!chosen.cusComId
    if (this.isAsked) this.load()
  }

  /** Asks for the departments, if they aren't known yet, and for the products. */
  load = async (): Promise<void> => {
    const load = ++this.loads
    const { cusComId, cusDeptId } = this.chosen
    const { loadProducts, hasNoDepts, changed } = this.options
    this.products = []
    this.state = 'loading'
    changed()
    const depts = this.depts ?? (hasNoDepts ? [] : await deptsOf(cusComId))
    if (load !== this.loads) return
    this.depts = depts
    const isChosen = !!depts && (!depts.length || !!cusDeptId)
    const products = isChosen ? await loadProducts({ cusComId, cusDeptId }) : []
    if (load !== this.loads) return
    this.products = products ?? []
    this.state = depts && products ? 'ready' : 'failed'
    changed()
  }
}

async function deptsOf(cusComId: string): Promise<DeptEntry[] | undefined> {
  const answer = await askDepts({ cusComId })
  return isOk(answer) ? (answer!.data ?? []) : undefined
}

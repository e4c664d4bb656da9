// A company's customers in a letter list, with a tab for each group that the company sorts them into.
import type { LetterList } from '#blocks/letterList'
import type { ComCustomerGroup, CompanyInfo } from '#business/companies'
import { html, live, render, tabs, toast } from '#kit'
import { keepWithPage, keptWithPage, requestQuietly, rowsOf, t } from '#runtime'

type GroupId = number | ''

const GROUP = 'group'

interface GroupedCustomersOptions {
  list: LetterList<CompanyInfo>
  /** Where the tabs stand. */
  bar: HTMLElement
  /** What is asked for besides the group. */
  params: () => Record<string, unknown>
  /**
   * The place of the tab that is open at first, all customers being 0; `undefined` when nothing tells. Unless there is
   * one, the way back leads to the group that was left.
   */
  firstPlace?: () => number | undefined
  /** The user has opened a tab. */
  onTab?: (place: number) => void
  /** A group's customers have come into view. */
  onShown?: () => void
}

export class GroupedCustomers {
  private groups: Pick<ComCustomerGroup, 'id' | 'groupName'>[] = [
    { id: 0, groupName: t('common.txtAll') },
  ]
  private groupId: GroupId = ''
  private readonly answers = new Map<GroupId, Record<string, CompanyInfo[]>>()

  constructor(private readonly options: GroupedCustomersOptions) {
    tabs(options.bar, (_, place) => {
      const { id } = this.groups[place]!
      keepWithPage(GROUP, id)
      options.onTab?.(place)
      this.load(id)
    })
    options.list.onNotFound = () => {
      // Who searches in a group means all customers.
      if (!this.groupId) return
      this.drawTabs(0)
      this.load(0)
    }
    const left = options.firstPlace ? 0 : keptWithPage<number>(GROUP)
    if (left) {
      this.groupId = left
      this.drawTabs(-1)
      this.reload()
    } else this.begin()
  }

  /** Begins with the tab that is open at first. */
  begin = async (place = this.firstPlace()): Promise<void> => {
    this.answers.clear()
    this.drawTabs(place)
    // Most people stay with all customers, who needn't wait for the groups.
    if (!place) this.load(place ?? '')
    await this.loadGroups()
    if (!place) return this.drawTabs(place)
    // The group may be gone, or nobody knows the groups now.
    const open = this.groups[place] ? place : 0
    this.drawTabs(open)
    this.load(this.groups[open]!.id)
  }

  /** Loads the customers in view again; those of other tabs follow when they are looked at. Answers whether they came. */
  refresh = (): Promise<boolean> => {
    this.answers.clear()
    return this.load(this.groupId, this.options.list.isShown)
  }

  /** Something else is asked for now: what stands there is no answer to it. */
  query = (): Promise<boolean> => {
    this.answers.clear()
    return this.load(this.groupId)
  }

  /** The groups may have changed, too. */
  reload = async (): Promise<void> => {
    const all = this.refresh()
    const areKnown = await this.loadGroups()
    const place = this.groups.findIndex(({ id }) => id === this.groupId)
    this.drawTabs(place)
    await all
    // Only who is told all groups knows that this one is gone.
    if (areKnown && place < 0) this.begin(0)
  }

  private firstPlace(): number | undefined {
    const { firstPlace = () => 0 } = this.options
    return firstPlace()
  }

  /** Without them there are still all customers. Answers whether they came. */
  private async loadGroups(): Promise<boolean> {
    const url = '/company/comCustomerGroup/ajax/loadComCustomerGroupList'
    const answer = await requestQuietly(url, {})
    if (typeof answer === 'string') toast(answer)
    else this.groups = [this.groups[0]!, ...rowsOf<ComCustomerGroup>(answer.data)]
    return typeof answer !== 'string'
  }

  private async load(groupId: GroupId, isRefresh = false): Promise<boolean> {
    const { list, params, onShown } = this.options
    this.groupId = groupId
    const known = this.answers.get(groupId)
    if (known) list.show(known)
    else {
      const url = '/company/companyInfo/ajax/listCustomer'
      const answer = await list.load(url, { ...params(), groupId }, { isRefresh })
      if (!answer) return false
      this.answers.set(groupId, answer.data)
    }
    // Who looks at a list stays where they are.
    if (!isRefresh) onShown?.()
    return true
  }

  private drawTabs(open = 0): void {
    render(
      this.groups.map(
        ({ groupName }, place) =>
          html`<button type="button" class=${live(place === open ? 'tab active' : 'tab')}>${groupName}</button>`,
      ),
      this.options.bar,
    )
  }
}

// A company's customers by letter, in the groups that the company sorts them into.
import { listPicker, pinButton } from '#blocks/picker'
import type { ComCustomerGroup, CompanyInfo } from '#business/companies'
import { html, live, nothing, render, stateBox, tabs } from '#kit'
import { byId, getComId, initWindowReady, requestQuietly, rowsOf, t, UrlParam } from '#runtime'
import { offerNewCustomer } from './newCustomer'

/** Both outlast the dialog: the last group looked at, and the last customer chosen. */
const GROUP = 'selectCustomerGroupIndex'
const LATEST = 'latestSelectComId'

const { comId = '', cusComId, oweCusIds = '', canAdd } = UrlParam.texts()
const owed = oweCusIds.split(',')

const ownCompany = String(getComId())
/** Customers of a subsidiary are marked. */
const isOwn = ({ refComId }: CompanyInfo) => String(refComId) === ownCompany
const nameOf = (customer: CompanyInfo) =>
  isOwn(customer) ? customer.comName : customer.comName + t('getCustomer.txtSubCustomer')

const placeRemembered = () => Math.max(Number(localStorage.getItem(GROUP)) || 0, 0)

initWindowReady({
  plusReady() {
    const { list, choice } = listPicker<CompanyInfo>({
      id: (customer) => customer.comId,
      // On a line of its own: at the end of a long name it would be cut off.
      content: (customer) =>
        html`<h2>${customer.comName}</h2>${
          isOwn(customer) ? nothing : html`<p>${t('getCustomer.txtSubCustomer')}</p>`
        }`,
      tag: ({ comId }) =>
        owed.includes(String(comId))
          ? html`<i class="tag tag-wait">${t('getCustomer.tagOwed')}</i>`
          : undefined,
      actions: (customer) =>
        pinButton(customer, {
          url: '/company/companyInfo/ajax/updateCustomerTopState',
          data: { cusComId: customer.comId },
          onChange: refresh,
        }),
      text: nameOf,
      placeholder: t('listCustomer.txtSearch'),
      answer: (customer) => ({ comId: customer.comId, comName: nameOf(customer) }),
      onAnswer(customers) {
        localStorage.setItem(LATEST, String(customers[customers.length - 1]!.comId))
      },
      atLeastOne: true,
    })

    /** The marked group; none until there is something to remember. */
    let groupId = ''
    let groups: Pick<ComCustomerGroup, 'id' | 'groupName'>[] = []
    const answers = new Map<string, Record<string, CompanyInfo[]>>()

    async function loadCustomerList(wanted: string | number, isReload: boolean): Promise<void> {
      groupId = String(wanted)
      // With or without something remembered, all customers are the same view.
      choice.look(Number(wanted))
      choice.preset(cusComId)
      const known = answers.get(groupId)
      if (known && !isReload) list.show(known)
      else {
        const answer = await list.load(
          '/company/companyInfo/ajax/listCustomer',
          { length: -1, pageSize: -1, topState: 1, page: 1, comId, groupId },
          { isRefresh: Boolean(known) },
        )
        if (!answer) return
        answers.set(String(wanted), answer.data)
        if (known) return
      }
      const latest = localStorage.getItem(LATEST)
      if (!choice.isMultiple) list.scrollTo((customer) => String(customer.comId) === latest)
    }

    function refresh(): void {
      loadCustomerList(groupId, true)
    }

    function drawTabs(): void {
      const marked = placeRemembered()
      const tab = ({ groupName }: { groupName: string }, place: number) =>
        html`<button type="button" class=${live(place === marked ? 'tab active' : 'tab')}>${groupName}</button>`
      render(groups.map(tab), byId('tabs'))
    }

    async function loadGroupData(): Promise<void> {
      groups = [{ id: 0, groupName: t('common.txtAll') }]
      drawTabs()
      // Most people stay with all customers, who needn't wait for the groups.
      const isAll = !placeRemembered()
      if (isAll) loadCustomerList(localStorage.getItem(GROUP) ? 0 : '', true)
      const answer = await requestQuietly(
        '/company/comCustomerGroup/ajax/loadComCustomerGroupList',
        {},
      )
      if (typeof answer === 'string') {
        list.showState(stateBox('failed', answer, loadGroupData))
        return
      }
      groups.push(...rowsOf<(typeof groups)[number]>(answer.data))
      drawTabs()
      if (!isAll) loadCustomerList(groups[placeRemembered()]?.id ?? '', true)
    }

    tabs(byId('tabs'), (_, place) => {
      localStorage.setItem(GROUP, String(place))
      loadCustomerList(groups[place]!.id, false)
    })
    byId('btnRefresh').onclick = refresh
    if (canAdd === '1') {
      offerNewCustomer(byId('btnShowAddCustomer'), list, () => {
        // It is in no group yet.
        localStorage.setItem(GROUP, '0')
        drawTabs()
        loadCustomerList(0, true)
      })
    }
    loadGroupData()
  },
})

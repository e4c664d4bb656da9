// A company's customers by letter, in the groups that the company sorts them into.
import { listPicker } from '#blocks/picker'
import type { CompanyInfo } from '#business/companies'
import { GroupedCustomers, pinCustomer } from '#business/companies/customers'
import { html, nothing } from '#kit'
import { byId, getComId, initWindowReady, t, UrlParam } from '#runtime'
import { offerNewCustomer } from './newCustomer'

/** Both outlast the dialog: the last group looked at, and the last customer chosen. */
const GROUP = 'selectCustomerGroupIndex'
const LATEST = 'latestSelectComId'

const { comId = '', cusComId, oweCusIds = '', canAdd } = UrlParam.texts()
const owed = oweCusIds.split(',')

/** Whose customers these are: the user's own company's, or those of one that an administrator looks into. */
const owner = Number(comId) > 0 ? comId : String(getComId())
/** Customers of a subsidiary are marked; whoever looks through everybody's needs no mark. */
const isOwn = ({ refComId }: CompanyInfo) => comId === '-1' || String(refComId) === owner
const nameOf = (customer: CompanyInfo) =>
  isOwn(customer) ? customer.comName : customer.comName + t('getCustomer.txtSubCustomer')

const placeRemembered = () => {
  const place = localStorage.getItem(GROUP)
  return place === null ? undefined : Math.max(Number(place) || 0, 0)
}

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
      actions: (customer) => pinCustomer(customer, () => customers.refresh()),
      text: nameOf,
      placeholder: t('listCustomer.txtSearch'),
      answer: (customer) => ({ comId: customer.comId, comName: nameOf(customer) }),
      onAnswer(customers) {
        localStorage.setItem(LATEST, String(customers[customers.length - 1]!.comId))
      },
      atLeastOne: true,
    })
    choice.preset(cusComId)

    const customers = new GroupedCustomers({
      list,
      bar: byId('tabs'),
      params: () => ({ length: -1, pageSize: -1, topState: 1, page: 1, comId }),
      firstPlace: placeRemembered,
      onTab: (place) => localStorage.setItem(GROUP, String(place)),
      onShown() {
        const latest = localStorage.getItem(LATEST)
        if (!choice.isMultiple) list.scrollTo((customer) => String(customer.comId) === latest)
      },
    })
    byId('btnRefresh').onclick = customers.refresh
    if (canAdd === '1') {
      offerNewCustomer(byId('btnShowAddCustomer'), list, () => {
        // It is in no group yet.
        localStorage.setItem(GROUP, '0')
        customers.begin()
      })
    }
  },
})

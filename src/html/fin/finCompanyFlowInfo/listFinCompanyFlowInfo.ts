// The platform's books: what companies have paid each other outside this system.
import { choiceRow, dateRow, pickDateInto, pickerRow, textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import type { FinCompanyFlowInfo } from '#business/finance'
import { companyFlowFields } from '#business/finance/books'
import { html } from '#kit'
import { initWindowReady, openWindow, t } from '#runtime'

/**
 * Lists the entries of the books, each of which can be opened, edited or deleted. `query` builds
 * the search form, and `listRow` picks five of the fields that `companyFlowFields` describes, by
 * name, so renaming a field there must be followed here. Reading and editing lead to separate
 * pages that get the entry's id in their address.
 */
const text = (key: string) => t(`finCompanyFlowInfo.${key}`)

/**
 * A function rather than a constant, so that the labels are looked up when the window is ready and
 * not while the module loads. The two choices given as a text name a list kept elsewhere instead
 * of spelling out their options.
 */
const query = () =>
  html`${textRow({ name: 'sourceType', label: text('lblSourceType') })}
    ${textRow({ name: 'amount', label: text('lblAmount') })}
    ${textRow({ name: 'interest', label: text('lblInterest') })}
    ${pickerRow({
      kind: 'anyCompany',
      label: text('lblReceiveComName'),
      key: 'receiveComId',
      name: 'receiveComName',
    })}
    ${dateRow({ id: 'payTime', label: text('lblPayTime'), open: () => pickDateInto('payTime') })}
    ${choiceRow({
      name: 'payType',
      label: text('lblPayType'),
      all: t('common.optSelect'),
      choices: 'fin_pay_type',
    })}
    ${choiceRow({
      name: 'finType',
      label: text('lblFinType'),
      all: t('common.optSelect'),
      choices: 'flow_fin_type',
    })}`

initWindowReady({
  plusReady() {
    new ListScreen<FinCompanyFlowInfo>({
      url: '/fin/finCompanyFlowInfo/loadFinCompanyFlowInfoList',
      query: query(),
      queryTitle: text('dlgQuery'),
      row: listRow(
        companyFlowFields(),
        'comName',
        'receiveComName',
        'amount',
        'interest',
        'payTime',
      ),
      open: ({ id }) => `/html/fin/finCompanyFlowInfo/showFinCompanyFlowInfo.html?id=${id}`,
      // Every entry gets the edit button, whatever its state; the page opens only on a tap.
      actions: ({ id }) => [
        {
          text: t('common.btnEdit'),
          tap: () =>
            openWindow(`/html/fin/finCompanyFlowInfo/editFinCompanyFlowInfo.html?id=${id}`),
        },
      ],
      deletion: {
        // Names the entry by company and time; a missing one is dropped together with its space.
        about: ({ comName, payTime }) => [comName, payTime].filter(Boolean).join(' '),
        url: '/fin/finCompanyFlowInfo/updateState',
        // One entry is still sent as a list: id 7 becomes `{ id: [7] }`.
        data: ({ id }) => ({ id: [id] }),
        question: text('msgDelete'),
        title: t('common.dlgWarning'),
      },
    })
  },
})

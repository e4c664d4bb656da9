// Lists of the notes that a company has issued. They differ in whose notes they show, and in what can be done there.
import { customerRow, dateRangeRow, pickerRow } from '#blocks/form'
import { given, ListScreen, type ListScreenOptions } from '#blocks/list'
import type { ContractOrderInfo } from '#business/deliveryNotes'
import { html, nothing, type TemplateResult } from '#kit'
import { isMaker, t } from '#runtime'
import { noteRow } from './noteRow'

const text = (key: string) => t(`listContractOrderInfo.${key}`)

interface SentNotesOptions extends Partial<ListScreenOptions<ContractOrderInfo>> {
  /** The call that lists them, where these aren't simply the company's. */
  list?: string
}

export const sentNotes = ({
  list = 'loadContractOrderInfoList',
  params,
  ...options
}: SentNotesOptions = {}): ListScreen<ContractOrderInfo> =>
  new ListScreen<ContractOrderInfo>({
    url: `/company/contractOrderInfo/ajax/${list}`,
    params: (query, tab) =>
      given(typeof params === 'function' ? params(query, tab) : { ...params, ...query }),
    key: ({ id }) => id,
    queryTitle: text('dlgTitle'),
    query: sentNotesQuery(),
    row: (note) =>
      noteRow(note, {
        title: note.cusCompanyInfo?.comName,
        lines: [
          [text('lblOrderType'), note.orderTypeName],
          [text('lblOrderDate'), note.orderDate],
          [text('lblTotalQty'), note.totalQty],
          [text('lblOrderStateName'), note.orderStateName],
          [text('lblStaff'), driverOf(note)],
        ],
        goods: note.contractOrderDetailList,
      }),
    open: sentNoteAddress,
    ...options,
  })

export const sentNoteAddress = ({ id }: Pick<ContractOrderInfo, 'id'>): string =>
  `/html/company/contractOrderInfo/showContractOrderInfo.html?id=${id}`

/** Makers have no drivers of their own. */
export const driverOf = ({ staffInfo }: ContractOrderInfo): string | undefined =>
  isMaker() ? undefined : staffInfo?.nickname

/** `whose` customers and staff are offered; unless it is told, they are the company's own. */
export const sentNotesQuery = ({ asksDriver = true, whose = {} } = {}): TemplateResult =>
  html`${dateRangeRow({ isWhole: true })}
    ${customerRow({ label: text('lblCusComName'), params: whose })}
    ${
      asksDriver
        ? pickerRow({
            kind: 'staff',
            label: text('lblStaff'),
            key: 'workStaffId',
            name: 'workStaffName',
            params: whose,
          })
        : nothing
    }`

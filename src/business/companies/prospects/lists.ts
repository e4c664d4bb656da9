// Lists of prospects: everybody looks for them by the same fields.
import { choiceRow, textRow } from '#blocks/form'
import { ListScreen, type ListScreenOptions } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import { html, type TemplateResult } from '#kit'
import { openWindow, t } from '#runtime'
import { type ComBookCustomer, prospectFields } from './prospect'

type Options = ListScreenOptions<ComBookCustomer>

const text = (key: string) => t(`comBookCustomer.${key}`)
/**
 * The screen's name becomes the file's name: `editComBookCustomer` with a prospect of id 7 gives a
 * path that ends in `editComBookCustomer.html?id=7`.
 */
const address = (screen: string, { id }: ComBookCustomer) =>
  `/html/company/comBookCustomer/${screen}.html?id=${id}`

/** `query` is what can be asked for besides. */
export const prospectList = ({ query, ...options }: Options) =>
  new ListScreen<ComBookCustomer>({
    queryTitle: text('dlgTitle'),
    query: html`${textRow({ name: 'cusComName', label: text('lblCustomer') })}
      ${textRow({ name: 'legalName', label: text('lblLegal') })}
      ${textRow({ name: 'tel', label: text('lblTel') })}
      ${choiceRow({
        name: 'refState',
        label: text('lblRefState'),
        choices: 'book_cus_ref_state',
        all: t('common.txtAll'),
      })}
      ${query}`,
    // Stands before `...options`, so that a caller's own `open` replaces it, as `filedProspects`
    // does. `query` was taken out of `options` beforehand; otherwise the caller's rows would
    // replace the shared ones instead of following them.
    open: (prospect) => address('showComBookCustomer', prospect),
    ...options,
  })

/** Whoever has filed prospects, and the platform, which keeps them all, can change and delete them. */
export const filedProspects = (
  call: string,
  { isPlatform, query }: { isPlatform?: boolean; query?: TemplateResult } = {},
) =>
  prospectList({
    url: `/company/comBookCustomer/${call}`,
    query,
    row: listRow(
      prospectFields(),
      'cusComName',
      ...(isPlatform ? (['comName', 'bindCusComName'] as const) : []),
      'legalName',
      'tel',
      'address',
      'refStateName',
      'expiredTime',
      'nickname',
    ),
    // Overrides the default of `prospectList`. The platform has a screen of its own for a
    // prospect; for others this comes to the same address as the default.
    open: (prospect) =>
      address(isPlatform ? 'showComBookCustomerForSys' : 'showComBookCustomer', prospect),
    // Each row gets the same single action; the prospect serves only to build the address.
    actions: (prospect) => [
      {
        text: t('common.btnEdit'),
        tap: () => openWindow(address('editComBookCustomer', prospect)),
      },
    ],
    deletion: {
      url: '/company/comBookCustomer/updateState',
      // The call is given a list of ids even for a single prospect: id 7 goes out as `{ id: [7]
      // }`.
      data: ({ id }) => ({ id: [id] }),
    },
  })

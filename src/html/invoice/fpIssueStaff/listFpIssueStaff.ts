// Under whose logins at the tax bureau a washing company issues invoices.
import { choiceRow, textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import type { FpIssueStaff } from '#business/invoices'
import { areas, issuerFields, userTypes } from '#business/invoices/records'
import { html } from '#kit'
import { initWindowReady, openWindow, t } from '#runtime'

/**
 * Lists the issuers with a search by area, user type and six typed fields, and leads to the form
 * for editing one. The choices for area and type come from the same records module as the fields
 * of the rows.
 */
const label = (name: string) => t(`fpIssueStaff.${name}`)
/**
 * The label follows the name unless a second key is given: row('cname', 'name') sends cname but is
 * labelled with fpIssueStaff.name.
 */
const row = (name: string, key = name) => textRow({ name, label: label(key) })

initWindowReady({
  plusReady() {
    const all = t('common.txtAll')
    new ListScreen<FpIssueStaff>({
      url: '/invoice/fpIssueStaff/ajax/loadFpIssueStaffList',
      query: html`${choiceRow({ name: 'areaCode', label: label('lblAreaCode'), all, choices: areas() })}
        ${row('businessName')} ${row('businessNo')} ${row('cname', 'name')} ${row('idNo')}
        ${row('mobile')} ${row('userName', 'lblUserName')}
        ${choiceRow({ name: 'userType', label: label('userType'), all, choices: userTypes() })}`,
      queryTitle: label('dlgQuery'),
      row: listRow(
        issuerFields(),
        'cname',
        'businessName',
        'businessNo',
        'idNo',
        'mobile',
        'userName',
        'userType',
      ),
      // The id travels in the address, which is how the edit screen is told whom to load.
      actions: ({ id }) => [
        {
          text: t('common.btnEdit'),
          tap: () => openWindow(`/html/invoice/fpIssueStaff/editFpIssueStaff.html?id=${id}`),
        },
      ],
    })
  },
})

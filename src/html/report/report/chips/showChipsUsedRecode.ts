// Each time that one piece of linen was used; of one month only where it was counted by months.
import { dateRangeRow, dateRow, pickDateInto } from '#blocks/form'
import { byContent, given, ListScreen } from '#blocks/list'
import { recordRow } from '#blocks/record'
import type { UseRow } from '#business/chipReports/pieces'
import { html, nothing } from '#kit'
import { initWindowReady, t, UrlParam } from '#runtime'

const text = (key: string) => t(`showChipsUsedRecode.${key}`)

initWindowReady({
  plusReady() {
    // A month in the address both presets the query and decides whether the query has a month
    // field at all.
    const { chipCode, useMonth, startDate, endDate } = UrlParam.texts()
    // Built in any case, but put into the query only if the address brought a month.
    const month = dateRow({
      id: 'useMonth',
      label: text('lblMonth'),
      open: () => pickDateInto('useMonth', { type: 'month' }),
    })
    // The dates are preset only together with a start: an `endDate` that comes alone in the
    // address is dropped.
    new ListScreen<UseRow>({
      url: '/report/ajax/getListChipsUsedRecode',
      key: byContent,
      presets: { useMonth, ...(startDate && { startDate, endDate }) },
      // The piece comes from the address and not from the query, so no search can change it.
      // `useMonth` here is the one asked for, not the outer one, and goes as an empty text when it
      // is missing.
      params: ({ useMonth = '', ...dates }) => ({ chipCode, useMonth, ...given(dates) }),
      queryTitle: text('dlgTitle'),
      query: html`${useMonth ? month : nothing} ${dateRangeRow({ isWhole: true })}
        <div class="row"><small class="muted">${text('dlgTip')}</small></div>`,
      head: ({ chipInfo }) =>
        html`${recordRow(t('chipReports.lblCode'), chipCode)}
        ${recordRow(text('lblBegun'), chipInfo?.createTime)}`,
      row: ({ product_name, cus_com_name, create_time }) =>
        html`<div>
            <h3>${create_time}</h3>
            ${cus_com_name ? html`<p>${cus_com_name}</p>` : nothing}
          </div>
          <div class="side"><p>${product_name}</p></div>`,
    })
  },
})

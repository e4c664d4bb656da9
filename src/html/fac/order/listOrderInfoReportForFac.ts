// How purchases are being paid month by month, as a table that can be kept as a spreadsheet.
import { choiceRow, customerRow, dateRangeRow } from '#blocks/form'
import { QueryPanel } from '#blocks/list'
import type { FacOrderInfo } from '#business/supplyOrders'
import { addressDates } from '#business/supplyOrders/list'
import { reportOf, reportTable } from '#business/supplyOrders/report'
import { isMaker } from '#business/supplyOrders/view'
import { addToTitleBar, html, icon, nothing, render, showProgress, stateBox } from '#kit'
import { initWindowReady, loadList, rowsOf, t } from '#runtime'
import { table2excel } from '#runtime/files'

const text = (key: string) => t(`facOrderReport.${key}`)
const TABLE = 'tblReport'

initWindowReady({
  plusReady() {
    const opened = new Date()
    const main = document.querySelector('main')!
    const presets = Object.fromEntries(
      Object.entries(addressDates()).filter(([, day]) => day),
    ) as Record<string, string>
    const panel = new QueryPanel({
      title: text('dlgQueryTitle'),
      rows: html`${dateRangeRow({ isWhole: true })}
        ${isMaker() ? customerRow({ label: text('lblWashingCompany') }) : nothing}
        ${choiceRow({
          name: 'orderState',
          label: t('listFacOrder.lblOrderState'),
          all: t('listFacOrder.optAll'),
          choices: [1, 3, 2].map((value) => ({ value, text: t(`listFacOrder.opt${value}`) })),
        })}`,
      presets,
      onQuery: () => showProgress(load(), t('common.txtLoading')),
    })
    addToTitleBar(
      html`<button
        type="button"
        aria-label=${t('list.btnExport')}
        @click=${() => table2excel(TABLE, text('pageTitle'))}
      >${icon('download')}</button>`,
    )

    async function load() {
      const asked = html`<button type="button" class="list-asked" @click=${panel.open}>${panel.texts.join('，')}</button>`
      const { startDate = '', endDate = '', orderState, cusComId } = panel.values
      const answer = await loadList<FacOrderInfo>(
        main,
        '/fac/facOrderInfo/loadFacOrderForReport',
        // All orders at once.
        { page: 1, pageSize: -1, startDate, endDate, orderState, cusComId },
        load,
      )
      if (!answer) return
      const groups = reportOf(rowsOf(answer.data), opened)
      const table = groups.length
        ? reportTable(groups, opened, TABLE)
        : stateBox('empty', text('txtNone'))
      render(html`${asked}${table}`, main)
    }
    load()
    window.addEventListener('reloadList', load)
  },
})

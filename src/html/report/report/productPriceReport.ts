// What a customer pays for each kind of linen, and what of it goes to the departments that handle it.
import { exportButton } from '#blocks/list'
import { reportCards } from '#blocks/report'
import { render, stateBox } from '#kit'
import { initWindowReady, json2parameter, loadList, rowsOf, t, UrlParam } from '#runtime'

/** Product and price, a value for each department, staff cost and what is owed; the last value isn't for people. */
type Row = unknown[]

initWindowReady({
  plusReady() {
    const { cusComId = '', cusDeptId = '' } = UrlParam.texts()
    const main = document.querySelector('main')!

    async function show(): Promise<void> {
      const answer = await loadList(main, '/report/ajax/loadProductPriceReport', { cusComId }, show)
      if (!answer) return
      const titles = [
        t('common.thProduct'),
        t('common.thWashingPrice'),
        ...rowsOf<{ deptName: string }>(answer.deptList as []).map(({ deptName }) => deptName),
        t('common.thStaffCost'),
        t('common.thOwe'),
      ]
      const columns = titles.map((title, index) => ({
        title,
        pinned: index ? undefined : 120,
        kind: index ? ('count' as const) : undefined,
        value: (row: Row) => row[index] ?? '',
      }))
      const tables = Object.entries((answer.data ?? {}) as unknown as Record<string, Row[]>)
      const parts = tables.map(([key, rows]) => ({
        title: key.slice(key.indexOf('--') + 2),
        report: { columns, bands: [{ rows }] },
      }))
      render(parts.length ? reportCards(parts) : stateBox('empty'), main)
    }

    exportButton(
      () => `/report/exportProductPriceReportToExcel?${json2parameter({ cusComId, cusDeptId })}`,
    )
    show()
  },
})

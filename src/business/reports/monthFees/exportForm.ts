import { customerRow, dateRangeRow } from '#blocks/form'
import { html, render } from '#kit'
import { json2parameter, t, toJSON } from '#runtime'
import { downloadFile } from '#runtime/files'

/** A spreadsheet of any period. The server reads the customer under either name, as the two addresses send it. */
export function exportForm(customer: 'comId' | 'cusComId'): void {
  const form = document.querySelector('form')!
  const store = () => {
    const { startDate = '', endDate = '', cusComId = '' }: Record<string, string> = toJSON(form)
    const asked = { startDate, endDate, [customer]: cusComId }
    return downloadFile(`/report/exportAllCustomerReportToExcel?${json2parameter(asked)}`)
  }
  render(
    html`<section class="card">${dateRangeRow()} ${customerRow()}</section>
      <button type="button" class="btn btn-primary btn-wide" id="btnExport" @click=${store}>
        ${t('common.btnExport')}
      </button>`,
    form,
  )
}

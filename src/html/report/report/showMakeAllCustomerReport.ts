// A washing company makes the statements of a month, for all customers or for one, and finds those made before.
import { customerRow, dateRangeRow } from '#blocks/form'
import { keptTabs, ListScreen } from '#blocks/list'
import type { ReportInfo } from '#business/statements'
import { alert, html, render } from '#kit'
import { byId, dayIn, initWindowReady, money, save, t, toJSON } from '#runtime'

const text = (key: string) => t(`showMakeAllCustomerReport.${key}`)

initWindowReady({ plusReady })

let history: ListScreen<ReportInfo> | undefined

function plusReady() {
  drawForm()
  keptTabs(byId('tabs'), (_, index) => {
    // Statements may have been made since, also when no answer came.
    if (index && history) history.refresh()
    else if (index) history = listHistory()
    // What is looked for is in the other tab.
    if (history) byId('btnShowSearch').hidden = !index
  })
}

/** What isn't filled in goes as an empty text: the server takes this month, and all customers. */
function asked() {
  const fields: Record<string, string> = toJSON(byId<HTMLFormElement>('formMake'))
  const { makeStart = '', makeEnd = '', cusComId = '', cusComName = '' } = fields
  return { startDate: makeStart, endDate: makeEnd, cusComId, cusComName }
}

function faultIn({ startDate, endDate }: ReturnType<typeof asked>): string | undefined {
  if (!startDate || !endDate) return undefined
  if (startDate > endDate) return text('msgDateErr')
  return startDate.slice(0, 7) === endDate.slice(0, 7) ? undefined : text('msgMonthErr')
}

async function make({ currentTarget }: Event): Promise<void> {
  const saved = await save({
    url: '/report/ajax/makeAllCustomerReport',
    type: 'get',
    button: currentTarget as HTMLElement,
    check: () => faultIn(asked()),
    data: () => ({ ...asked(), confirmFlag: 0 }),
    questions: { '1': { confirmFlag: 1 } },
    // It can take longer than a request lives: the server may still be at work on it.
    error: () => void alert(text('msgWaitingTip')),
  })
  if (!saved) return
  await alert(saved.message || t('common.msgSaveSuccess'))
  byId('tabs').querySelectorAll<HTMLElement>('.tab')[1]!.click()
}

function drawForm(): void {
  render(
    html`<p class="muted">${text('txtTip')}</p>
      <section class="card">
        ${dateRangeRow({ names: ['makeStart', 'makeEnd'] })}
        ${customerRow({ key: 'cusComId', name: 'cusComName', sendsName: true })}
      </section>
      <button type="button" class="btn btn-primary btn-wide" id="btnExportReport" @click=${make}>
        ${text('btnExport')}
      </button>`,
    byId('formMake'),
  )
}

const listHistory = () =>
  new ListScreen<ReportInfo>({
    box: byId('historyBox'),
    url: '/report/ajax/loadHistoryReportList',
    key: ({ reportId }) => reportId,
    pageSize: -1,
    queryTitle: text('dlgQueryTitle'),
    query: html`${dateRangeRow()} ${customerRow({ key: 'askedComId', name: 'askedComName', sendsName: true })}`,
    params: ({ startDate = '', endDate = '', askedComId = '', askedComName = '' }) => ({
      startDate,
      endDate,
      cusComId: askedComId,
      cusComName: askedComName,
    }),
    row: ({ startDate, endDate, cusComName, totalAmount, createTime, nickname }) =>
      html`<div>
          <h3>${dayIn(startDate)} ${t('common.txtTo')} ${dayIn(endDate).slice(5)}</h3>
          <p>${cusComName}</p>
          <p>${t('common.lblCreateTime')} ${createTime}</p>
          <p>${text('lblNickname')} ${nickname}</p>
        </div>
        <div class="side">
          <p>${text('lblRealAmount')}</p>
          <b class="amount">${money(totalAmount)}</b>
        </div>`,
    open: ({ reportId }) =>
      `/html/report/report/showReportCustomerList.html?reportId=${encodeURIComponent(reportId)}`,
    deletion: {
      url: '/report/ajax/removeCustomerReportInfo',
      data: ({ reportId }) => ({ reportId, state: undefined }),
      question: text('msgConfirmDelete'),
    },
  })

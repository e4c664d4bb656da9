// Who looks at the fees of this month. The server counts; which month it reports is its own to say.
import { exportButton } from '#blocks/list'
import { reportCards } from '#blocks/report'
import type { CompanyInfo, CusRef } from '#business/companies'
import type { DeptInfo } from '#business/staff'
import { html, nothing, render, type TemplateResult } from '#kit'
import { getLoginInfo, loadList, loadRecord, rowsOf, t, UrlParam } from '#runtime'
import { type FeeEntry, feeTable } from './feeTable'

const text = (key: string) => t(`customerReport.${key}`)
const id = encodeURIComponent

const heading = (name: string, { isPlain = false } = {}): TemplateResult =>
  html`<section class="card">
    <h2>${name} <span class="bad">${new Date().getMonth() + 1}</span>${text('txtTitleTip')}</h2>
    ${isPlain ? nothing : html`<p class="muted">${text('txtReportTip')}</p>`}
  </section>`

/** Departments by their id, and the whole customer as -1; its terms stand among them. */
type CustomerAnswer = { cusRef?: CusRef } & Record<string, FeeEntry[] | undefined>

/** Departments are billed one by one: then the table of the whole customer only counts. */
const isWhole = (data: CustomerAnswer) =>
  Object.keys(data).every((key) => key === '-1' || key === 'cusRef')

interface CustomerFeesOptions {
  /** Only what each department had washed. */
  isPlain?: boolean
}

/** One customer's, as the washing company reads them. */
export function customerFees({ isPlain }: CustomerFeesOptions = {}): void {
  const main = document.querySelector('main')!
  const { cusComId = '' } = UrlParam.texts()

  async function show(): Promise<void> {
    const company = await loadRecord<CompanyInfo>(
      main,
      '/company/companyInfo/ajax/loadCompanyInfo',
      { comId: cusComId },
      show,
    )
    const depts =
      company &&
      (await loadList<DeptInfo>(
        main,
        '/company/deptInfo/ajax/loadDeptInfoList',
        { comId: cusComId },
        show,
      ))
    const fees =
      depts && (await loadList(main, '/report/ajax/loadCustomerReport', { cusComId }, show))
    if (!fees) return
    const data = (fees.data ?? {}) as unknown as CustomerAnswer
    const all = { deptId: -1, deptName: text('txtAllData') }
    const own = rowsOf(depts.data)
    const table = ({ deptId, deptName }: Pick<DeptInfo, 'deptId' | 'deptName'>) => {
      const entries = data[String(deptId)] ?? []
      const hasPrice = isPlain || deptId !== -1 || isWhole(data)
      const look = {
        mark: '∕',
        isPlain,
        price: ({ product }: FeeEntry) => (hasPrice ? product?.washingPrice : 0),
      }
      return {
        title: deptName,
        report: entries.length ? feeTable(entries, data.cusRef, look) : undefined,
      }
    }
    const shown = isPlain && own.length ? own : [all, ...own]
    render(
      html`${heading(company.data!.comName, { isPlain })}${reportCards(shown.map(table))}`,
      main,
    )
  }

  exportButton(() => `/report/exportCustomerReportToExcel?cusComId=${id(cusComId)}`)
  show()
}

/** An older address of the same, by departments. */
export const monthOutput = (): void => customerFees({ isPlain: true })

/** What one washing company has washed for one department, or for the whole customer. */
interface FeeBlock {
  comInfo?: Pick<CompanyInfo, 'comId'>
  deptInfo?: Pick<DeptInfo, 'deptId' | 'deptName'>
  cusRef?: CusRef
  datas?: FeeEntry[]
}

/** The customer's own, by the companies that wash for it. */
export function ownFees(): void {
  const main = document.querySelector('main')!
  const { comId = '' } = getLoginInfo()
  const look = {
    mark: '/',
    price: ({ product }: FeeEntry) => Number(product?.washingPrice) || product?.price,
    isShown: (count: number) => count > 0,
  }

  async function show(): Promise<void> {
    const washers = await loadList<CompanyInfo>(
      main,
      '/company/companyInfo/ajax/loadCompanyInfoList',
      { comId },
      show,
    )
    const fees =
      washers && (await loadList(main, '/report/customer/ajax/loadCompanyReport', { comId }, show))
    if (!fees) return
    const blocks: FeeBlock[] = Object.values(fees.data ?? {})
    const box = ({ comId: washer, comName }: CompanyInfo) => {
      const own = blocks.filter(({ comInfo }) => String(comInfo?.comId) === String(washer))
      const parts = own.map(({ deptInfo, cusRef, datas }) => ({
        title: [comName, deptInfo?.deptName].filter(Boolean).join(' · '),
        report: feeTable(datas ?? [], cusRef, look),
      }))
      return reportCards(parts.length ? parts : [{ title: comName }])
    }
    render(html`${heading(getLoginInfo().comName ?? '')}${rowsOf(washers.data).map(box)}`, main)
  }

  const { comId: asked = '' } = UrlParam.texts()
  exportButton(() => `/report/customer/exportCompanyReportToExcel?comId=${id(asked)}`)
  show()
}

import { html, type TemplateResult } from '#kit'
import { addAmounts, dayIn } from '#runtime'
import './salary.css'

/** The salaries of a period within one month. */
export interface SalaryReport {
  reportId: number
  startDate: string
  endDate: string
  salaryAmount: number
  /** What the company earned meanwhile. */
  companyAmount: number
  /** 1 once it has been sent to everybody. */
  sendFlag: 0 | 1
  sendFlagName: string
}

/** What one member of the staff earned. */
export interface SalaryDetail {
  detailId: number
  reportId: number
  nickname: string
  /** For the linen; what is earned by leading people and by winning customers comes on top. */
  salary?: number
  manageSalary?: number
  distributionSalary?: number
  /** 1 once the person can see it. */
  sendState: 0 | 1
  /** A list of `ProductLine` as JSON. */
  content: string
  note: string
}

export interface ProductLine {
  product_name: string
  getcnt: number
  sendcnt: number
}

export const salaryOf = ({ salary, manageSalary, distributionSalary }: SalaryDetail): number =>
  addAmounts([salary, manageSalary, distributionSalary])

export const periodOf = (
  { startDate, endDate }: Pick<SalaryReport, 'startDate' | 'endDate'>,
  between: string,
): string => dayIn(startDate) + between + dayIn(endDate)

/** A text that can take two lines: the dates in it stay whole. */
export const wholeDates = (text = ''): (string | TemplateResult)[] =>
  text
    .split(/(\d{4}-\d\d-\d\d)/)
    .map((part, place) => (place % 2 ? html`<wbr /><span class="salary-day">${part}</span>` : part))

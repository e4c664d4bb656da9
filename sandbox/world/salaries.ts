// The salaries that washing companies have worked out. What is done with them stands in `makeSalaries.ts`.
import type { SalaryDetail, SalaryReport } from '#business/reports/salaries'
import { Table } from './table'

export interface Salaries {
  salaryReports: Table<SalaryReport & { comId: number; state: 1 | 3 }, 'reportId'>
  salaryDetails: Table<SalaryDetail & { staffId: number }, 'detailId'>
}

export const noSalaries = (): Salaries => ({
  salaryReports: new Table('reportId', 781001),
  salaryDetails: new Table('detailId', 785001),
})

/*
 * Builds the rows of a company's bank account: advice first, then the bank, the account name and
 * the account number, all three required and limited to 50, 100 and 30.
 */
import { advice, type Field, text } from '#blocks/recordScreen'
import type { CompanyInfo } from '#business/companies'
import { t } from '#runtime'

const label = (key: string) => t(`editBankInfo.${key}`)

export const bankFields = (): Field<CompanyInfo>[] => [
  advice(label('lblTip')),
  text('bankName', label('lblBankName'), {
    required: true,
    max: 50,
    hint: label('phBankName'),
  }),
  text('bankAccountName', label('lblAccountName'), {
    required: true,
    max: 100,
    check: 'plainName',
    hint: label('phAccountName'),
  }),
  text('bankAccountNo', label('lblAccountNo'), { required: true, max: 30 }),
]

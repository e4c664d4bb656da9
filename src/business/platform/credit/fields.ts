import { type Field, type RecordFormOptions, toggle, unseen } from '#blocks/recordScreen'
import type { CompanyInfo } from '#business/companies'
import type { ContractRegUser } from '#business/contracts'
import { html } from '#kit'
import { t } from '#runtime'

export interface GrantedCompany extends CompanyInfo {
  /** Its account at the platform for signing contracts. */
  contractRegUser?: ContractRegUser
}

export const creditTexts = (key: string, values?: object): string =>
  t(`companyCredit.${key}`, { ...values })

/** Whose rights these are. It isn't sent. */
export const told = (): Field<GrantedCompany>[] =>
  (['comName', 'linkName', 'tel'] as const).map((name) => ({
    label: creditTexts(name),
    input: ({ values }) => html`<output>${values[name]}</output>`,
  }))

type Feature = Extract<
  keyof CompanyInfo,
  `allow${string}` | 'distributionFlag' | 'shareBillAmountFlag' | 'otaFlag'
>

export const features = (...names: Feature[]): Field<GrantedCompany>[] =>
  names.map((name) => toggle(name, creditTexts(name)))

/** The server keeps a company from two kinds of orders by itself; all else that isn't set stays so until it is touched. */
const unset = {
  distributionFlag: '',
  allowInvoice: '',
  allowAutoDeduct: '',
  shareBillAmountFlag: '',
  allowPayShare: '',
  otaFlag: '',
}

export const creditForm = (
  load: string,
  fields: Field<GrantedCompany>[],
): RecordFormOptions<GrantedCompany> => ({
  load: `/company/companyInfo/ajax/${load}`,
  fields: [unseen('comId'), ...fields],
  defaults: unset,
  save: '/company/companyInfo/ajax/updateCredit',
  savedText: creditTexts('msgSaved'),
})

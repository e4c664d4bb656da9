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

/**
 * A feature of which the server says nothing goes back unsaid, unless the switch is touched. Only the right to place orders
 * is sent as switched off then.
 */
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

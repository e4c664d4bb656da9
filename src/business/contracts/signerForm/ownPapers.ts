// What the server knows of the signed-in person and their company: whoever signs begins with it, and whoever has another
// company sign doesn't choose their own.
import type { Values } from '#blocks/recordScreen'
import type { CompanyInfo } from '#business/companies'
import type { SavedSigner } from '#business/contracts'
import { askAside, getLoginInfo } from '#runtime'
import type { SignerEntry } from './entry'

export interface OwnPapers {
  person: { credentialName?: string; idNo?: string; loginName?: string }
  company: Partial<CompanyInfo>
}

export async function loadOwnPapers(): Promise<OwnPapers | undefined> {
  const answer = await askAside('/company/staffInfo/ajax/loadCredentialInfo')
  return answer && { person: answer.data ?? {}, company: answer.extra?.comInfo ?? {} }
}

/** As the form holds them; some forms don't begin with those of the company. */
export function ownEntry({ person, company }: OwnPapers, withCompany = false): Values<SignerEntry> {
  const mobile = company.legalPersonMobile ?? ''
  return {
    ...(withCompany && {
      cusComName: company.credentialName ?? '',
      businessLicenseNo: company.businessLicenseNo ?? '',
      legalPerson: company.legalPerson ?? '',
      legalIdNo: company.legalPersonIdno ?? '',
      legalMobile: mobile,
      cusRegMobile: mobile,
    }),
    address: company.address ?? '',
    signUser: person.credentialName ?? '',
    signUserIdno: person.idNo ?? '',
    signUserMobile: person.loginName ?? '',
  }
}

/** Signers go by the name on their licence, which is longer than the one that people know. */
export const isOwnCompanys = (
  { credentialComName, businessLicenseNo }: SavedSigner,
  { company }: OwnPapers,
): boolean =>
  Boolean(businessLicenseNo && businessLicenseNo === company.businessLicenseNo) ||
  // A person has none.
  (Boolean(credentialComName) &&
    [company.credentialName, getLoginInfo().comName].includes(credentialComName))

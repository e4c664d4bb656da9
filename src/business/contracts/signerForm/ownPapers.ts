// What the server knows of the signed-in person and their company: whoever signs begins with it.
import type { Values } from '#blocks/recordScreen'
import type { CompanyInfo } from '#business/companies'
import { askAside } from '#runtime'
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

// Invitations: who invites, and the picture of a code that leads to the registration.
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer'
import type { CompanyInfo } from '#business/companies'
import type { Person } from '../world/people'
import { type Calls, ok, open, refuse, type Visit } from './call'

const machine = createRequire(import.meta.url).resolve('zxing-wasm/writer/zxing_writer.wasm')
prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(readFileSync(machine)).buffer } })

/** A code that any phone reads, as a picture. */
export const qrCode = async (text: string): Promise<string> =>
  (await writeBarcode(text, { format: 'QRCode', scale: 6, addQuietZones: true })).svg

export const pictureOf = ({ origin }: Pick<Visit, 'origin'>, text: string): string =>
  `${origin}/sandbox/code?text=${encodeURIComponent(text)}`

/** The code that leads to the registration. */
function codeOf(visit: Visit, company?: CompanyInfo, inviter?: Person): string {
  const registration = new URL('/html/member/reg.html', visit.origin)
  if (inviter) registration.searchParams.set('inviteStaffId', String(inviter.staffId))
  if (company) registration.searchParams.set('inviteComId', String(company.comId))
  return pictureOf(visit, registration.href)
}

export const invitations: Calls = {
  /** Guests see it too. With `comid` it is for people who join that company, otherwise for companies of their own. */
  '/company/staffInfo/ajax/getInviteQrCode': open((visit) => {
    const { params, world, site, token } = visit
    const self = site.logins.find(token)?.staffId
    const inviter = world.people.get(params.text('stfid') || self)
    if (!inviter) return refuse('邀请人不存在！')
    const company = world.companies.get(params.text('comid'))
    return ok(codeOf(visit, company, inviter), {
      extra: {
        staffInfo: { staffId: inviter.staffId, nickname: inviter.nickname },
        comInfo: company && { comId: company.comId, comName: company.comName },
        initeParam: `stfid=${inviter.staffId}`,
      },
    })
  }),

  /** A washing company invites the staff of its customer. */
  '/company/companyInfo/ajax/getInviteCustomerParams': open((visit) => {
    const { params, world } = visit
    const customer = world.companies.get(params.text('cusId'))
    if (!customer) return refuse('邀请已失效！')
    const inviter = world.people.get(params.text('stfid'))
    return ok(codeOf(visit, customer, inviter), {
      extra: {
        staffInfo: inviter && { nickname: inviter.nickname },
        cusComInfo: { comName: customer.comName },
        comInfo: { comName: world.companies.get(params.text('comId'))?.comName },
      },
    })
  }),
}

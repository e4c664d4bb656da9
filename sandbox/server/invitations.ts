// Invitations: who invites, and the picture of a code that leads to the registration.
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer'
import { type Calls, ok, open, refuse, type Visit } from './call'

const machine = createRequire(import.meta.url).resolve('zxing-wasm/writer/zxing_writer.wasm')
prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(readFileSync(machine)).buffer } })

/** A code that any phone reads, as a picture. */
export const qrCode = async (text: string): Promise<string> =>
  (await writeBarcode(text, { format: 'QRCode', scale: 6, addQuietZones: true })).svg

export const pictureOf = ({ origin }: Pick<Visit, 'origin'>, text: string): string =>
  `${origin}/sandbox/code?text=${encodeURIComponent(text)}`

export const invitations: Calls = {
  /** Guests see it too. With `comid` it is for people who join that company, otherwise for companies of their own. */
  '/company/staffInfo/ajax/getInviteQrCode': open((visit) => {
    const { params, world, site, origin, token } = visit
    const self = site.logins.find(token)?.staffId
    const inviter = world.people.get(params.text('stfid') || self)
    if (!inviter) return refuse('邀请人不存在！')
    const company = world.companies.get(params.text('comid'))
    const registration = new URL('/html/member/reg.html', origin)
    registration.searchParams.set('inviteStaffId', String(inviter.staffId))
    if (company) registration.searchParams.set('inviteComId', String(company.comId))
    return ok(pictureOf(visit, registration.href), {
      extra: {
        staffInfo: { staffId: inviter.staffId, nickname: inviter.nickname },
        comInfo: company && { comId: company.comId, comName: company.comName },
        initeParam: `stfid=${inviter.staffId}`,
      },
    })
  }),
}

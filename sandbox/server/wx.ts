// /wx/…: tickets for WeChat's script interface.
import { createHash, randomUUID } from 'node:crypto'
import { type Calls, ok, open, refuse } from './call'
import { pictureOf } from './invitations'

/** The rule by which WeChat itself checks a signature; only the secret is the sandbox's own. */
export function signature(nonceStr: string, timeStamp: string, url: string): string {
  const text = `jsapi_ticket=sandbox&noncestr=${nonceStr}&timestamp=${timeStamp}&url=${url}`
  return createHash('sha1').update(text).digest('hex')
}

export const wx: Calls = {
  /** Guests share pages, too; only who has signed in is named in them. */
  '/wx/ajax/loadJsapi': open((visit) => {
    const { params, site, world, origin, token } = visit
    const url = params.text('url')
    if (!url.startsWith(origin)) return refuse('页面地址不属于此公众号！')
    const nonceStr = randomUUID()
    const timeStamp = String(Math.floor(Date.now() / 1000))
    const ticket = { appid: 'wxsandbox', timeStamp, nonceStr, url }
    const staff = world.people.get(site.logins.find(token)?.staffId)
    const initeParam = staff && `stfid=${staff.staffId}&comid=${staff.comId}`
    const more =
      params.number('showQrCode') === 1
        ? { initeParam, qrcodeUrl: pictureOf(visit, `${url}${initeParam ?? ''}`) }
        : {}
    return ok({ ...ticket, signature: signature(nonceStr, timeStamp, url) }, { extra: more })
  }),
}

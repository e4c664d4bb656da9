// /sys/…: SMS codes, the newest app, names of codes.
import { areasUnder } from '../world/areas'
import { type Calls, ok, open, refuse } from './call'

/** Stands for the app's package, so that an update has something to download. */
export const appPackage = 'sandbox app package'

/** Version code of the newest app package. */
const newestApp = 100

export const sys: Calls = {
  '/sys/smsInfo/getCode': open(({ params, world, site, token }) => {
    // Without a number the code goes to the signed-in person.
    const self = world.people.get(site.logins.find(token)?.staffId)
    const mobile = params.text('mobile') || self?.loginName
    if (!mobile) return refuse('请先绑定手机号！')
    site.sendSmsCode(mobile)
    return ok()
  }),

  '/sys/ajax/loadAreaListByPid': open(({ params }) =>
    ok(undefined, { list: areasUnder(params.text('pid')) }),
  ),

  '/sys/appVersion/ajax/checkVersion': open(({ params, origin }) => {
    if (params.number('ver') >= newestApp) return ok()
    return ok({
      description: '优化扫描速度，修复已知问题。',
      fileUrl: `${origin}/sandbox/app-package`,
    })
  }),

  '/sys/sysDictInfo/ajax/loadMultiDictItems': open(({ params, world }) =>
    ok(Object.fromEntries(params.list('parentKeys').map((key) => [key, world.dicts[key] ?? []]))),
  ),
}

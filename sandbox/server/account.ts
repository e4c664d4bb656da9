// /ajax/…: signing in and out, the company that a person works in, forgotten passwords.
import { type Calls, ok, open, refuse } from './call'
import { companiesOf, signIn, standing } from './people'

/**
 * Checks what a request claims against the people and memberships in `world`, then changes the
 * logins in `site` or the person's current company. Calls wrapped in `open` get no `staff`, so
 * those that need a person look one up themselves. The two company calls get the signed-in `staff`
 * and write its `comId`, which other modules read as the company to act for.
 */
export const account: Calls = {
  '/ajax/checkLogin': open(({ params, world, site }) => {
    // An empty name in the request could match a person without a login name, so a match alone
    // isn't enough.
    const person = world.people.find((each) => each.loginName === params.text('loginName'))
    if (!person?.loginName || person.pwd !== params.text('pwd')) {
      return refuse('手机号或密码不正确！')
    }
    return signIn(site, person)
  }),

  '/ajax/checkLoginByWeiXin': open(({ params, world, site }) => {
    const person = world.people.find((each) => each.unionid === params.text('unionid'))
    if (!person?.unionid) return refuse('此微信还没有绑定账号，请用手机号登录后绑定！')
    return signIn(site, person)
  }),

  '/ajax/logout': open(({ site, token }) => {
    site.logins.end(token)
    return ok()
  }),

  '/ajax/chooseCompany': ({ params, staff, world }) => {
    const company = companiesOf(world, staff).find((each) => each.comId === params.number('comId'))
    if (!company) return refuse('您不是这家公司的员工！')
    // Set before `standing` is called, which is handed `staff` and should see the new company.
    staff.comId = company.comId
    const { roles, workOrderPrintFlag, workOutOrderPrintFlag } = standing(world, staff)
    return ok(undefined, {
      companyInfo: company,
      roles,
      workOrderPrintFlag,
      workOutOrderPrintFlag,
    })
  },

  '/ajax/exitCompany': ({ params, staff, world, site, token }) => {
    const membership = world.members.find(
      (each) =>
        each.staffId === staff.staffId && each.comId === params.number('comId') && each.state === 1,
    )
    if (!membership) return refuse('您不是这家公司的员工！')
    if (membership.roles.includes('ROLE_CREATER')) return refuse('公司创建人不能退出公司！')
    membership.state = 3
    // Leaving another company keeps the current one; leaving the current one moves to the first
    // that remains, or to 0 without any.
    if (staff.comId === membership.comId) staff.comId = companiesOf(world, staff)[0]?.comId ?? 0
    return signIn(site, staff, token)
  },

  '/ajax/updateStaffnewPwd': open(({ params, world, site }) => {
    const mobile = params.text('mobile')
    const person = world.people.find((each) => each.loginName === mobile)
    if (!person?.loginName) return refuse('此手机号还没有注册！')
    if (!site.takeSmsCode(mobile, params.text('smsCode'))) return refuse('验证码不正确或已失效！')
    person.pwd = params.text('password')
    // Sign-ins made with the old password end here.
    site.logins.endAll(person.staffId)
    return ok(undefined, { message: '密码重置成功，请重新登录！' })
  }),
}

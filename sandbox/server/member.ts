// /member/…: the older profile form, which reads its answers in a way of its own.
import { type Calls, ok } from './call'

export const member: Calls = {
  '/member/updateLogo': ({ staff }) => ok(undefined, { state: true, imgUrl: staff.headimgurl }),

  '/member/updateMemberInfo': ({ params, staff }) => {
    const nickname = params.text('nickName')
    if (!nickname) return ok(undefined, { state: false, msg: '姓名不能为空！' })
    staff.nickname = nickname
    if (params.has('sex')) staff.sex = params.number('sex') === 1 ? 1 : 0
    return ok(undefined, { state: true, msg: '更新成功！' })
  },
}

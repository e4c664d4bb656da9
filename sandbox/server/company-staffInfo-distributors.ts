// /company/staffInfo/…: distributors, and who has invited whom.
import { registrationOf } from '../world/distributors'
import { type Calls, ok, page, refuse, save } from './call'
import { memberOf } from './people'

export const distributorStaff: Calls = {
  '/company/staffInfo/ajax/listShareStaff': ({ params, world, staff }) => {
    const comId = params.number('comId')
    // The check for super staff is part of the filter, so others get an empty list and no refusal.
    // Empty search texts match everybody, since each text includes the empty one.
    const found = world.people.where(
      (person) =>
        staff.superStaff === 1 &&
        !!registrationOf(world, person.staffId) &&
        (!comId || !!memberOf(world, person, comId)) &&
        person.loginName.includes(params.text('mobileNo')) &&
        person.nickname.includes(params.text('name')),
    )
    return ok(
      found.map(({ staffId, nickname, loginName }) => {
        // `superiors` leads from a person's id to the id of whoever stands above them. Without an
        // entry the name is sent as an empty text.
        const superior = world.people.get(world.superiors.get(staffId))
        return { staffId, nickname, loginName, superUserName: superior?.nickname ?? '' }
      }),
    )
  },

  '/company/staffInfo/updateInviterUser': save(({ params, world, staff }) => {
    if (staff.superStaff !== 1) return refuse('只有平台管理员可以修改上级！')
    const person = world.people.get(params.text('staffId'))
    const mobile = params.text('superStaffLoginName')
    // The superior is found by the full login name, not by a part of it as in the list above.
    const superior = world.people.find(({ loginName }) => loginName === mobile)
    if (!person || !superior) return refuse('没有找到此手机号的用户！')
    if (person === superior) return refuse('不能把自己设为上级！')
    // Each person has one superior at most, so a new entry replaces the earlier one.
    world.superiors.set(person.staffId, superior.staffId)
    return ok()
  }),

  '/company/staffInfo/loadInviterInfo': ({ world, staff }) => {
    const superior = world.people.get(world.superiors.get(staff.staffId))
    // Without a superior the answer is still a success, only without data.
    return ok(superior && { nickname: superior.nickname })
  },

  '/company/staffInfo/ajax/listMyTeam': ({ params, world, staff }) => {
    // The team is found by going through the entries backwards. It has only those directly below
    // the user, not the people whom they in turn have invited.
    const team = world.people.where(({ staffId }) => world.superiors.get(staffId) === staff.staffId)
    return ok(
      page(
        team.map(({ staffId, nickname, headimgurl }) => ({
          nickname,
          headimgurl,
          createTime: registrationOf(world, staffId)?.createTime ?? '',
        })),
        params,
      ),
    )
  },
}

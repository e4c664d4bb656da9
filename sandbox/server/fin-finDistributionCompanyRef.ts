// /fin/finDistributionCompanyRef/…: merchants that receive a part of what washing companies are paid. Only the platform
// sees and changes them.
import { now } from '../world/calendar'
import { type Calls, forAdministrators, ok, page, type Request, refuse, save } from './call'
import type { Params } from './params'

const path = '/fin/finDistributionCompanyRef/ajax/'

/**
 * Treats a record in any state but 1 as absent. Loading, updating and changing the state all go
 * through here, so a removed record can be neither read nor removed again.
 */
const find = ({ world }: Request, id?: string) => {
  const receiver = world.splitReceivers.get(id)
  return receiver?.state === 1 ? receiver : undefined
}

const missing = () => refuse('分账关系不存在！')

/**
 * Takes the fields as an argument because a new record comes in the parameters and an update in
 * the JSON body. The company's name is looked up by its id, not taken from the request, and stays
 * blank for an unknown company.
 */
const read = ({ world }: Request, fields: Params) => ({
  comId: fields.number('comId'),
  comName: world.companies.get(fields.text('comId'))?.comName ?? '',
  refComName: fields.text('refComName'),
  refComId: fields.text('refComId'),
  refMchId: fields.text('refMchId'),
  refAcctId: fields.text('refAcctId'),
  shareRatio: fields.text('shareRatio'),
  note: fields.text('note'),
})

export const finDistributionCompanyRef: Calls = forAdministrators({
  // Both searches look for a part of the text, and an empty search text is part of every name, so
  // it doesn't narrow the list.
  [`${path}loadFinDistributionCompanyRefList`]: ({ params, world }) =>
    ok(
      page(
        world.splitReceivers.where(
          ({ state, refComName, refMchId }) =>
            state === 1 &&
            refComName.includes(params.text('refComName')) &&
            refMchId.includes(params.text('refMchId')),
        ),
        params,
      ),
    ),

  [`${path}loadFinDistributionCompanyRef`]: (request) => {
    const receiver = find(request, request.params.text('id'))
    return receiver ? ok(receiver) : missing()
  },

  [`${path}saveFinDistributionCompanyRef`]: save((request) => {
    const { params, world, staff } = request
    world.splitReceivers.add({
      ...read(request, params),
      createTime: now(),
      createUser: staff.nickname,
      updateTime: '',
      updateUser: '',
      state: 1,
    })
    return ok()
  }),

  [`${path}updateFinDistributionCompanyRef`]: save((request) => {
    const { params, staff } = request
    const receiver = find(request, params.json.text('id'))
    if (!receiver) return missing()
    // Has no creation fields, and neither has read, so Object.assign leaves the creator and the
    // creation time as they were.
    const changed = { updateTime: now(), updateUser: staff.nickname }
    return ok(Object.assign(receiver, read(request, params.json), changed))
  }),

  [`${path}updateState`]: save((request) => {
    const receiver = find(request, request.params.list('id')[0])
    if (!receiver) return missing()
    // The record stays in the table; state 3 just hides it from find and from the list.
    receiver.state = 3
    return ok(receiver)
  }),
})

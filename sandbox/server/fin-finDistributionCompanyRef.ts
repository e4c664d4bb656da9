// /fin/finDistributionCompanyRef/…: merchants that receive a part of what washing companies are paid.
import type { FinDistributionCompanyRef } from '#business/distributors/splitting'
import { now } from '../world/calendar'
import { type Answer, type Calls, ok, page, type Request, refuse, save } from './call'
import type { Params } from './params'

const path = '/fin/finDistributionCompanyRef/ajax/'
const notAllowed = () => refuse('只有平台管理员可以管理分账关系！')

/** Only the platform sees and changes them. */
const onlyPlatform = (run: (request: Request) => Answer) => (request: Request) =>
  request.staff.superStaff === 1 ? run(request) : notAllowed()

function change(
  { world }: Request,
  id: string | undefined,
  run: (receiver: FinDistributionCompanyRef) => void,
): Answer {
  const receiver = world.splitReceivers.get(id)
  if (receiver?.state !== 1) return refuse('分账关系不存在！')
  run(receiver)
  return ok(receiver)
}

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

export const finDistributionCompanyRef: Calls = {
  [`${path}loadFinDistributionCompanyRefList`]: onlyPlatform(({ params, world }) =>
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
  ),

  [`${path}loadFinDistributionCompanyRef`]: onlyPlatform((request) =>
    change(request, request.params.text('id'), () => {}),
  ),

  [`${path}saveFinDistributionCompanyRef`]: save(
    onlyPlatform((request) => {
      const { params, world, staff } = request
      world.splitReceivers.add({
        ...read(request, params),
        ...{ createTime: now(), createUser: staff.nickname, updateTime: '', updateUser: '' },
        state: 1,
      })
      return ok()
    }),
  ),

  [`${path}updateFinDistributionCompanyRef`]: save(
    onlyPlatform((request) => {
      const { json } = request.params
      const changed = { updateTime: now(), updateUser: request.staff.nickname }
      return change(request, json.text('id'), (receiver) =>
        Object.assign(receiver, read(request, json), changed),
      )
    }),
  ),

  [`${path}updateState`]: save(
    onlyPlatform((request) =>
      change(request, request.params.list('id')[0], (receiver) => {
        receiver.state = 3
      }),
    ),
  ),
}

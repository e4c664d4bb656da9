// Hotels that distributors have filed, and what becomes of them.
import type { CompanyInfo } from '#business/companies'
import type { ComBookCustomer } from '#business/companies/prospects'
import { type Calendar, now } from './calendar'
import type { Distributors } from './distributors'
import type { People } from './people'
import { Table } from './table'

/** What the server also knows: by whom it was filed. */
export type Prospect = Omit<ComBookCustomer, 'refStateName' | 'bookStateName' | 'nickname'> & {
  bookState: number
  /**
   * The `staffId` of whoever filed it; signProspect passes it on as the one who gets the share.
   */
  createUser: number
}

export interface Prospects {
  prospects: Table<Prospect, 'id'>
}

const SIGNED = 3

/**
 * Who filed it, when, and when it expires have no default, so the type demands them. `given` is
 * spread last and wins over the defaults; without a `state` of its own a prospect gets 1, the one
 * signProspect looks for.
 */
export const newProspect = (
  given: Partial<Prospect> & Pick<Prospect, 'createUser' | 'createTime' | 'expiredTime'>,
): Omit<Prospect, 'id'> => ({
  comId: 0,
  comName: '',
  cusComName: '',
  legalName: '',
  tel: '',
  address: '',
  roomQty: 0,
  bedQty: 0,
  washingPrice: 0,
  staffTel: '',
  refState: 0,
  refStaffName: '',
  bookState: 0,
  bindCusComName: '',
  state: 1,
  ...given,
})

/** A company's new customer may be one of its prospects, under the same full name: whoever has filed it gets a share. */
export function signProspect(
  { prospects, brought }: Prospects & Distributors,
  comId: number,
  customer: CompanyInfo,
): void {
  const { comId: cusComId, comName, credentialName } = customer
  for (const prospect of prospects.where((each) => each.comId === comId && each.state === 1)) {
    // Either name will do, but it has to match to the last character.
    if (![comName, credentialName].includes(prospect.cusComName)) continue
    Object.assign(prospect, { bindCusComName: comName, bookState: SIGNED })
    // The loop goes on after a match: if two people filed the same hotel, there is an entry for
    // each of them.
    brought.push({ comId, cusComId, staffId: prospect.createUser, since: now() })
  }
}

export function makeProspects({ people, cast }: People, calendar: Calendar): Prospects {
  const prospects: Prospects['prospects'] = new Table('id', 4601)
  // The nickname must be among the people, or reading `staffId` fails while the world is being
  // made.
  const filedBy = (nickname: string) => people.find((each) => each.nickname === nickname)!.staffId
  const [free, seller] = [filedBy('冯远'), filedBy('郑凯')]
  const { comId, comName } = cast.laundry
  const given = { comId, comName }
  const looked = { ...given, refState: 1, refStaffName: '郑凯' }
  // Each row starts with how many days ago it was filed. The last one passes no company, so it
  // keeps the `comId` 0 of newProspect.
  for (const [ago, createUser, cusComName, legalName, address, more] of [
    [
      26,
      free,
      '桐庐瑶琳望溪酒店有限公司',
      '俞青山',
      '浙江省杭州市桐庐县望溪路12号',
      { ...looked, bookState: 4 },
    ],
    [
      19,
      seller,
      '杭州半山拾光酒店管理有限公司',
      '骆一帆',
      '浙江省杭州市拱墅区拾光巷6号',
      { ...looked, bookState: 2 },
    ],
    [8, free, '德清莫干听竹度假村有限公司', '褚文渊', '浙江省湖州市德清县听竹路1号', given],
    [3, seller, '杭州运河帆影宾馆有限公司', '屠立群', '浙江省杭州市拱墅区帆影路33号', given],
    [1, free, '安吉凤栖花园酒店有限公司', '祝小凤', '浙江省湖州市安吉县凤栖路20号', {}],
  ] as const) {
    // Filed 26 days ago, a hotel gets 40 + 78 = 118 rooms and 70 + 130 = 200 beds. It expires on
    // day 26 - 30 = -4, four days from now and 30 after it was filed.
    prospects.add(
      newProspect({
        createUser,
        cusComName,
        legalName,
        address,
        tel: `0571-8600${1000 + ago}`,
        staffTel: `1380000${6000 + ago}`,
        roomQty: 40 + ago * 3,
        bedQty: 70 + ago * 5,
        washingPrice: 2.6,
        createTime: calendar.time(ago, '15:05:00'),
        expiredTime: `${calendar.day(ago - 30)} 15:05:00`,
        ...more,
      }),
    )
  }
  return { prospects }
}

// What the laundry has sent out to win customers.
import type { AdvInfo } from '#business/marketing'
import type { Calendar } from './calendar'
import type { People } from './people'
import { Table } from './table'

/** Names of codes are added when it is sent. */
export type Advert = Omit<AdvInfo, 'advTypeName' | 'advMediaName' | 'areaName'> & { comId: number }

export interface Advertising {
  adverts: Table<Advert, 'id'>
}

export function makeAdvertising({ cast }: People, calendar: Calendar): Advertising {
  const adverts = new Table<Advert, 'id'>('id', 4101)
  // The given fields are spread last and so win over the defaults; an advert needs to name only
  // what differs.
  const file = (advert: Partial<Advert>) =>
    adverts.add({
      comId: cast.laundry.comId,
      advType: 0,
      sendMedia: '',
      title: '',
      content: '',
      areaId: '330110',
      orgInfo: '浙江省杭州市余杭区',
      imgUrl: '',
      advAttatch: '',
      sendType: 0,
      mobileList: '',
      sendCount: 0,
      sendTime: '',
      checkState: '待审核',
      ...advert,
    })
  file({
    title: '新店开业，布草免押金',
    content: '【泽润洗涤】新开酒店前三个月布草免押金，满百间客房另送毛巾一套。',
    sendCount: 500,
    sendTime: calendar.time(20, '10:00:00'),
    checkState: '审核通过',
  })
  // The title isn't ASCII, so it is encoded for the query. The same picture serves as image and as
  // attachment.
  const photo = `/sandbox/pictures/paper?title=${encodeURIComponent('洁净布草')}`
  // Without a `checkState` of its own this one stays at the default, 待审核, although it has a
  // `sendTime`.
  file({
    advType: 1,
    sendMedia: '0,2',
    title: '看看床单是怎样洗干净的',
    content: '从拆包到装车，十二道工序。\n欢迎酒店同行来参观。',
    imgUrl: photo,
    advAttatch: photo,
    sendTime: calendar.time(4, '18:30:00'),
  })
  // Only texts are given, so this advert has no send time, a count of 0 and still awaits its
  // check.
  file({ title: '老客户推荐有礼', content: '推荐一家新酒店，双方各减一百元洗涤费。' })
  return { adverts }
}

import { choice, picked, RecordForm, text, unseen } from '#blocks/recordScreen'
import type { OtaHotelInfo } from '#business/bookings'
import { t } from '#runtime'
import { discounts, settleTypes } from './fields'
import { roomTypes } from './roomTypes'

const label = (key: string) => t(`otaHotel.${key}`)

/** A hotel with its types of rooms: a new one, or with a call to `load` it one that is changed. */
export const hotelForm = (calls: { save: string; load?: string }) =>
  new RecordForm<OtaHotelInfo>({
    ...calls,
    fields: [
      unseen('id', { on: ['edit'] }),
      unseen('comId', { on: ['edit'] }),
      picked('cusComId', label('cusComId'), {
        from: 'customer',
        shows: 'cusComName',
        required: true,
      }),
      text('hotelName', label('hotelName'), { required: true }),
      choice('discountRatio', label('discountRatio'), discounts(), {
        required: true,
        hint: label('phDiscountRatio'),
      }),
      text('eid', label('eid'), { required: true, hint: label('phEid') }),
      choice('settleType', label('settleType'), settleTypes(), {
        required: true,
        hint: label('phSettleType'),
      }),
      roomTypes(!!calls.load),
    ],
    failure: t('common.msgSystemError'),
    list: '/html/ota/otaHotelInfo/listOtaHotelInfo.html',
  })

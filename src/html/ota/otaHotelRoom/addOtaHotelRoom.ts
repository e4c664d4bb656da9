// A further type of room, with every field as it is stored.
import { RecordForm } from '#blocks/recordScreen'
import { roomFields } from '#business/bookings/hotels'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: roomFields(true),
      save: '/ota/otaHotelRoom/ajax/saveOtaHotelRoom',
      isJson: true,
      failure: t('common.msgSystemError'),
      list: '/html/ota/otaHotelRoom/listOtaHotelRoom.html',
    })
  },
})

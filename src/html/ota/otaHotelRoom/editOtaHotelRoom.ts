// Puts a type of room right.
import { RecordForm } from '#blocks/recordScreen'
import { roomFields } from '#business/bookings/hotels'
import { initWindowReady, t } from '#runtime'

// Loads a stored type of room into a RecordForm and sends the changed fields back as JSON to the
// update address.
initWindowReady({
  plusReady() {
    new RecordForm({
      fields: roomFields(),
      load: '/ota/otaHotelRoom/ajax/loadOtaHotelRoom',
      save: '/ota/otaHotelRoom/ajax/updateOtaHotelRoom',
      isJson: true,
      failure: t('common.msgSystemError'),
    })
  },
})

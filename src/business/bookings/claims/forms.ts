import { openChoices } from '#blocks/form'
import { chosen, type Field, picked, RecordForm, text, unseen } from '#blocks/recordScreen'
import type { OtaCustomerRef, UnclaimedHotel } from '#business/bookings'
import { alert, showProgress } from '#kit'
import { load, t } from '#runtime'

const label = (key: string) => t(`otaClaim.${key}`)
const list = '/html/ota/otaCustomerRef/listOtaCustomerRef.html'

/** A washing company says which of its customers a hotel is. */
export function newClaimForm(): void {
  let hotels: UnclaimedHotel[] = []

  async function chooseHotel(): Promise<void> {
    if (!hotels.length) {
      const answer = await showProgress(
        load<UnclaimedHotel[]>('/ota/otaBookOrderInfo/ajax/loadNotClaimHotel'),
        t('common.txtLoading'),
      )
      if (!answer) return
      hotels = answer.data ?? []
    }
    const { otaEid } = form.values
    const close = openChoices({
      title: label('dlgHotel'),
      records: hotels,
      id: ({ eid }) => eid,
      name: ({ hotelName }) => hotelName,
      isMarked: ({ eid }) => String(eid) === otaEid,
      take([hotel]) {
        if (!hotel) return alert(label('msgNoHotel'))
        form.set({ otaEid: String(hotel.eid), hotelName: hotel.hotelName.trim() })
        close()
      },
    })
  }

  const form: RecordForm<OtaCustomerRef> = new RecordForm<OtaCustomerRef>({
    fields: [
      picked('cusComId', label('lblWashingCustomer'), {
        from: 'customer',
        shows: 'cusComName',
        required: true,
      }),
      chosen('hotelName', label('lblChooseHotel'), {
        open: chooseHotel,
        others: ['otaEid'],
        required: true,
      }),
    ],
    save: '/ota/otaCustomerRef/ajax/saveOtaCustomerRef',
    isJson: true,
    failure: t('common.msgSystemError'),
    // Somebody else may have claimed it meanwhile.
    afterRefusal: () => {
      hotels = []
    },
    list,
  })
}

/** Only the customer can be changed. */
export function claimForm(): void {
  new RecordForm<OtaCustomerRef>({
    fields: [
      unseen('id'),
      unseen('comId'),
      unseen('comName'),
      picked('cusComId', label('cusComName'), {
        from: 'customer',
        shows: 'cusComName',
        params: ({ comId }) => ({ comId }),
      }),
      text('otaEid', label('lblEid'), { fixed: true }),
      text('hotelName', label('hotelName'), { fixed: true }),
    ],
    load: '/ota/otaCustomerRef/ajax/loadOtaCustomerRef',
    save: '/ota/otaCustomerRef/ajax/updateOtaCustomerRef',
    isJson: true,
    failure: t('common.msgSystemError'),
  })
}

/** A claim as it is stored. */
export const claimFields = (): Field<OtaCustomerRef>[] => [
  text('id', label('id')),
  text('cusComId', label('cusComId')),
  text('comId', label('comId')),
  {
    ...text('createTime', label('createTime')),
    read: ({ createTime, createUser }) => [createTime, createUser].filter(Boolean).join(' '),
  },
  {
    ...text('updateTime', label('updateTime')),
    read: ({ updateTime, updateUser }) => [updateTime, updateUser].filter(Boolean).join(' '),
  },
  text('state', label('state')),
  text('otaEid', label('otaEid')),
]

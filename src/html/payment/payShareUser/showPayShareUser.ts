// A shorter view of a distributor's registration.
import { RecordView } from '#blocks/recordScreen'
import type { PayShareUser } from '#business/distributors'
import { registrationFields } from '#business/distributors/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView<PayShareUser>({
      fields: registrationFields([
        'areaId',
        'cardNo',
        'cardType',
        'certBeginDate',
        'certEndDate',
        'certNo',
        'certType',
        'certValidityType',
        'email',
        'loginName',
        'mobileNo',
        'name',
        'payBank',
        'provId',
        'settleBatchNo',
        'settleCycle',
        'wxMchId',
      ]),
      load: '/payment/payShareUser/loadPayShareUser',
    })
  },
})

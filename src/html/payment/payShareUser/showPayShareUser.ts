// A shorter view of a distributor's registration.
import { RecordView, text } from '#blocks/recordScreen'
import type { PayShareUser } from '#business/distributors'
import { registrationFields } from '#business/distributors/records'
import { initWindowReady, t } from '#runtime'

// Loads one distributor's registration into a RecordView. registrationFields is given the names of
// the fields wanted here, so a further one is shown by adding its name; wxMchId is added
// separately as a plain text field with a label of its own.
initWindowReady({
  plusReady() {
    new RecordView<PayShareUser>({
      fields: [
        ...registrationFields([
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
        ]),
        text('wxMchId', t('payShareUser.lblMchId')),
      ],
      load: '/payment/payShareUser/loadPayShareUser',
    })
  },
})

// Everything that a distributor has registered with, as the payment provider gets it.
import { RecordView } from '#blocks/recordScreen'
import type { PayShareUser } from '#business/distributors'
import { registrationFields } from '#business/distributors/records'
import { alert } from '#kit'
import { initWindowReady, save, t } from '#runtime'

/**
 * Shows one distributor's registration in full and offers to register again while a number is
 * missing. The tap posts the id, has the view load the record again and then tells the user that
 * the request was sent.
 */
const text = (key: string) => t(`payShareUser.${key}`)

initWindowReady({
  plusReady() {
    // The options refer to the view itself, but only inside the tap handler, which runs once the
    // view exists.
    const view: RecordView<PayShareUser> = new RecordView<PayShareUser>({
      fields: registrationFields([
        'areaId',
        'bankCode',
        'branchCode',
        'branchName',
        'cardNo',
        'cardPic1',
        'cardPic1FileId',
        'cardPic2',
        'cardPic2FileId',
        'cardType',
        'certBeginDate',
        'certEndDate',
        'certNo',
        'certPic1',
        'certPic1FileId',
        'certPic2',
        'certPic2FileId',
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
        'staffId',
        'wxMchId',
        'mchTokenNo',
      ]),
      load: '/payment/payShareUser/loadPayShareUser',
      // The shares are paid out there.
      agreedTo: ({ name, certNo, branchName, cardNo }) => [
        [text('lblName'), name],
        [text('lblCertNo'), certNo],
        [text('lblBranchName'), branchName],
        [text('lblCardNo'), cardNo],
      ],
      actions: [
        {
          text: text('btnReReg'),
          isMain: true,
          // One missing number is enough: a record with a wxMchId but no mchTokenNo still shows
          // the button, one with both doesn't.
          when: ({ wxMchId, mchTokenNo }) => !wxMchId || !mchTokenNo,
          async tap({ id }, button) {
            // None of the registration's fields go along, only its id. After a refusal the view's
            // own load is called through the callback, so the early return below needn't do it.
            const saved = await save({
              url: '/payment/payShareUser/saveReRegPayShareUser',
              data: { id },
              button,
              isAsSeen: view.isAsSeen,
              afterRefusal: view.load,
            })
            if (!saved) return
            // Not awaited, so the record is already being renewed while the message is open.
            view.load()
            await alert(text('msgSent'))
          },
        },
      ],
    })
  },
})

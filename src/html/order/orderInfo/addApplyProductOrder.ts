// A company asks for linen to be sent to it, to try.
import { plainLabel } from '#blocks/record'
import { area, lines, RecordForm, text, unseen } from '#blocks/recordScreen'
import { getComId, initWindowReady, t, UrlParam } from '#runtime'

/** What is known of the company stands in the form, and can be changed for this once. */
interface SampleRequest {
  comId: number
  linkName: string
  linkPhone: string
  orgInfo: string
  provinceId: string
  cityId: string
  areaId: string
  address: string
}

const label = (key: string) => plainLabel(t(`applySample.${key}`))

initWindowReady({
  plusReady() {
    const form: RecordForm<SampleRequest> = new RecordForm<SampleRequest>({
      fields: [
        unseen('comId'),
        text('linkName', label('lblLinkName'), { hint: label('phLinkName') }),
        text('linkPhone', label('lblLinkPhone'), { hint: label('phLinkPhone'), required: true }),
        area('areaId', label('lblArea'), {
          shows: 'orgInfo',
          province: 'provinceId',
          city: 'cityId',
          required: true,
        }),
        lines('address', label('lblAddress')),
      ],
      load: '/company/companyInfo/ajax/loadCompanyInfo',
      // For this once the address can name somebody else.
      take: ({ data }) => ({ ...data, ...UrlParam.texts() }),
      params: { comId: UrlParam.texts().comId || getComId() },
      save: '/order/orderInfo/ajax/saveApplyProductOrder',
      // What is loaded is the company, not an earlier request.
      stores: 'addition',
      saveText: label('btnApply'),
      savedText: label('msgApplied'),
      more() {
        const { orgInfo = '', address = '' } = form.values
        // Many companies have written their region into the address, too.
        return { orderAddress: address.startsWith(orgInfo) ? address : orgInfo + address }
      },
    })
  },
})

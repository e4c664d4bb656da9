// A customer complains to one of its washing companies.
import { type Choice, choice, eachPicture, lines, pictures, RecordForm } from '#blocks/recordScreen'
import type { CompanyInfo } from '#business/companies'
import { type ComComplaintInfo, complaintCalls } from '#business/complaints'
import { initWindowReady, requestQuietly, rowsOf, t } from '#runtime'

const text = (key: string) => t(`addComComplaintInfo.${key}`)

/**
 * Gives the choices for the first field, or a string when the request failed; `choice` accepts the
 * function itself, so the form does the asking. Each company's `comId` becomes the stored value
 * and its `comName` the text to pick.
 */
async function washingCompanies(): Promise<Choice[] | string> {
  const url = '/company/companyInfo/ajax/loadWashingCompanyInfo'
  const answer = await requestQuietly<CompanyInfo[]>(url, {})
  // A string here is the failure, not data, and is passed on as it is.
  if (typeof answer === 'string') return answer
  return rowsOf(answer.data).map(({ comId, comName }) => ({ value: comId, text: comName }))
}

initWindowReady({
  plusReady() {
    const form: RecordForm<ComComplaintInfo> = new RecordForm<ComComplaintInfo>({
      fields: [
        choice('comId', text('lblWashingComName'), washingCompanies, { always: true }),
        choice('complaintType', text('lblComplaintType'), 'complaint_type', { required: true }),
        lines('content', text('lblContent'), { required: true, rows: 8 }),
        pictures('images', text('lblAttachment')),
      ],
      save: `${complaintCalls}saveComComplaintInfo`,
      // The pictures are read from the form when `more` is called, so those added after opening
      // are included.
      more: () => eachPicture(form.values.images),
      list: '/html/company/comComplaintInfo/listComComplaintInfo_customer.html',
    })
  },
})

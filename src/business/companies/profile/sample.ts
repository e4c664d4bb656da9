import type { RecordAction } from '#blocks/recordScreen'
import type { CompanyInfo } from '#business/companies'
import { openWindow } from '#runtime'

/** Companies with a business licence can apply for linen to try. */
export const sampleAction = (
  text: string,
  when: (company: Partial<Record<string, string>>) => boolean = () => true,
): RecordAction<CompanyInfo> => ({
  text,
  when: (company) => Boolean(company.businessLicensePic) && when(company),
  tap: ({ comId }) => openWindow(`/html/order/orderInfo/addApplyProductOrder.html?comId=${comId}`),
})

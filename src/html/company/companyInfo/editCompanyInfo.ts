import { RecordForm } from '#blocks/recordScreen'
import type { CompanyInfo } from '#business/companies'
import { companyFields, sampleAction } from '#business/companies/profile'
import { getComId, initWindowReady, isOk, openWindow, t, updateLoginInfo } from '#runtime'

/** What the platform notes of a company that may have a free sample; it is no text of ours to translate. */
const MAY_HAVE_SAMPLE = '可申请布草样品'

initWindowReady({
  plusReady() {
    const form = new RecordForm<CompanyInfo>({
      fields: companyFields(),
      load: '/company/companyInfo/ajax/loadCompanyInfo',
      params: { comId: getComId() },
      take: ({ data }) => ({
        ...data,
        comType: data.comType || '01',
        deviceNames: data.deviceNames || 'A100,UHF',
        customerBalanceAlarm: data.customerBalanceAlarm || 0,
      }),
      save: '/company/companyInfo/ajax/updateCompanyInfo',
      success: (answer) => isOk(answer) && keepSettings(),
      savedText: t('editCompanyInfo.msgSaved'),
      actions: [
        {
          text: t('editCompanyInfo.btnChangeCreater'),
          tap: () => openWindow('/html/company/companyInfo/changeCreater.html'),
        },
        sampleAction(t('editCompanyInfo.btnApplyProduct'), ({ note = '' }) =>
          note.includes(MAY_HAVE_SAMPLE),
        ),
      ],
    })

    /** Collecting and dispatching on this device go by them at once. */
    function keepSettings(): void {
      const { workOrderPrintFlag, workOutOrderPrintFlag, deviceNames } = form.values
      updateLoginInfo({ workOrderPrintFlag, workOutOrderPrintFlag, deviceNames })
    }
  },
})

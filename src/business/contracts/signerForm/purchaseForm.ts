// A company that buys linen enters who signs the contract for it, and goes on to sign.
import { alert } from '#kit'
import { isMaker, loadInPlace, t, UrlParam } from '#runtime'
import type { SignerFormOptions } from './options'
import { SignerForm } from './signerForm'
import { toPlatform } from './toPlatform'

const text = (key: string) => t(`addElectContractInfo.${key}`)

export const purchaseForm = (
  options: Pick<SignerFormOptions, 'knowsCompany' | 'canDeleteSigners'>,
) =>
  new SignerForm({
    ...options,
    steps: ['txtCreate', 'txtSign', 'txtPay'].map((key) => t(`addFacOrder.${key}`)),
    step: 1,
    sourceType: 1,
    allowsPerson: () => true,
    // The maker can open this, too; it sells, and its papers are no buyer's.
    ownCompanySigns: () => !isMaker(),
    document: {
      path: () => `/fac/facOrderInfo/viewPdf/${UrlParam.texts().sourceRefId}`,
      showText: text('btnShowContract'),
      downloadText: text('btnDownloadContract'),
    },
    legalSigns: true,
    save: '/company/contractInfo/ajax/saveElecContractInfo',
    saveText: text('btnSave'),
    goOn: (saved) =>
      toPlatform(saved, {
        started: text('msgSaveSuccess'),
        async withoutAddress() {
          await alert(text('msgSaveSuccess'))
          loadInPlace('/html/fac/order/listOrderInfo.html', true)
        },
      }),
  })

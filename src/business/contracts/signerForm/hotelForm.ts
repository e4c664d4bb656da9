// A hotel adds its papers to the contract for linen that it rents, and signs by hand.
import type { ContractInfo } from '#business/contracts'
import { alert } from '#kit'
import { type Answer, goBack, isCode, t } from '#runtime'
import { knownOf } from './entry'
import { SignerForm } from './signerForm'
import { signAddress, takeUpSigning } from './toPlatform'

const text = (key: string) => t(`addElectContractInfo.${key}`)

export function hotelForm({ data: contract, extra }: Answer<ContractInfo>) {
  return new SignerForm({
    steps: [
      t('addFacOrder.txtCreate'),
      t('addFacOrder.txtSign'),
      t('addRentElecContractInfo.txtCustomerSign'),
    ],
    step: 2,
    sourceType: contract.sourceType,
    take: () => ({ ...knownOf(contract.signerList?.[1] ?? {}), contractId: String(contract.id) }),
    allowsPerson: () => isCode(extra?.cusRef?.contractPersonSignFlag, 1),
    isOwn: () => true,
    party: () => t('addRentElecContractInfo.lblParty', { name: contract.comName }),
    document: {
      path: () => `/fac/facOrderInfo/viewPdf/${extra?.facOrderInfo?.id ?? contract.sourceRefId}`,
      showText: text('btnShowContract'),
      downloadText: text('btnDownloadContract'),
    },
    isLegalSigning: true,
    isOpen: true,
    canDeleteSigners: true,
    withPapers: true,
    patience: { from: 3, pause: 500 },
    save: '/company/contractInfo/ajax/saveRentElecContractInfo2',
    saveText: text('btnSave'),
    afterRefusal: takeUpSigning(() => signAddress(contract.id)),
    async goOn() {
      await alert(text('msgSaveSuccess'))
      goBack()
    },
  })
}

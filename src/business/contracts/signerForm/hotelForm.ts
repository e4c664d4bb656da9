// A hotel adds its papers to the contract for linen that it rents, and signs by hand.
import type { ContractInfo } from '#business/contracts'
import { alert } from '#kit'
import { type Answer, goBack, isCode, t } from '#runtime'
import { SignerForm } from './signerForm'

const text = (key: string) => t(`addElectContractInfo.${key}`)

export function hotelForm({ data: contract, extra }: Answer<ContractInfo>) {
  const { signType, signUrl, ...signer } = contract.signerList?.[1] ?? {}
  const given = { ...signer, contractId: contract.id, signType: signType ?? 1 }
  return new SignerForm({
    steps: [
      t('addFacOrder.txtCreate'),
      t('addFacOrder.txtSign'),
      t('addRentElecContractInfo.txtCustomerSign'),
    ],
    step: 2,
    sourceType: contract.sourceType,
    take: () =>
      Object.fromEntries(
        Object.entries(given)
          // The server tells of what it doesn't know as null.
          .filter(([, value]) => (value ?? '') !== '')
          .map(([name, value]) => [name, String(value)]),
      ),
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
    async goOn() {
      await alert(text('msgSaveSuccess'))
      goBack()
    },
  })
}

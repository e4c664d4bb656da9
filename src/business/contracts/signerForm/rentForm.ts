// A washing company draws up the contract for linen that a hotel rents, and says who signs there. The hotel goes on.
import type { Values } from '#blocks/recordScreen'
import type { ContractInfo } from '#business/contracts'
import { alert } from '#kit'
import { loadInPlace, t } from '#runtime'
import { knownOf, type SignerEntry } from './entry'
import type { SignerFormOptions } from './options'
import { signedByCustomer } from './party'
import { SignerForm } from './signerForm'
import { threeYears } from './term'

const text = (key: string) => t(`addElectContractInfo.${key}`)

interface RentFormOptions
  extends Pick<
    SignerFormOptions,
    'sourceType' | 'load' | 'params' | 'take' | 'canCorrectKnown' | 'save'
  > {
  document: SignerFormOptions['document']['path']
}

/** What a contract that still waits for the hotel says of its signer and its term. */
export const drawnUp = (contract?: ContractInfo): Values<SignerEntry> =>
  contract
    ? {
        ...knownOf(contract.signerList?.[1]),
        // Nobody rents linen as a person.
        signType: '1',
        ...(contract.endDate && { startDate: contract.startDate, endDate: contract.endDate }),
      }
    : {}

export const rentForm = ({ document, ...options }: RentFormOptions) =>
  new SignerForm({
    ...options,
    isAside: true,
    steps: [
      t('addFacOrder.txtCreate'),
      t('addFacOrder.txtSign'),
      t('addRentElecContractInfo.txtCustomerSign'),
    ],
    step: 1,
    term: threeYears(),
    allowsPerson: () => false,
    ownCompanySigns: () => false,
    party: signedByCustomer,
    document: {
      path: document,
      showText: text('btnShowContract'),
      downloadText: text('btnDownloadContract'),
    },
    legalSigns: true,
    canDeleteSigners: true,
    saveText: text('btnSave'),
    async goOn() {
      await alert(text('msgSaveSuccess'))
      // It waits for the hotel now.
      loadInPlace('/html/company/contractInfo/listContractInfo.html?contractState=1', true)
    },
  })

// A hotel adds its papers to the contract for linen that it rents, and signs by hand.
import type { ContractInfo } from '#business/contracts'
import { fullContract, goodsFacts } from '#business/contracts/goods'
import { alert } from '#kit'
import { type Answer, goBack, isCode, t, UrlParam } from '#runtime'
import { knownOf } from './entry'
import { SignerForm } from './signerForm'

const text = (key: string) => t(`addElectContractInfo.${key}`)
const rentText = (key: string) => t(`addRentElecContractInfo.${key}`)

/**
 * One loaded answer feeds everything here: the known signer, the facts to agree to, the party's
 * name and the document's address. The contract exists already, so its id comes from the page's
 * address.
 */
export function hotelForm(): void {
  const id = UrlParam.texts().contractId ?? ''
  new SignerForm({
    steps: [t('addFacOrder.txtCreate'), t('addFacOrder.txtSign'), rentText('txtCustomerSign')],
    step: 2,
    contractId: id,
    load: '/company/contractInfo/ajax/loadContractInfo',
    params: { id },
    // The hotel is the second in the list of signers. Where there is no such entry, `knownOf` gets
    // undefined and gives just the type 1, a company; an entry without a type counts as a person.
    take: ({ data }: Answer<ContractInfo>) => knownOf(data.signerList?.[1]),
    // The hotel has added its papers, and goes on at the platform.
    over: ({ data }: Answer<ContractInfo>) =>
      data.contractState > 1 ? rentText('msgFilledIn') : undefined,
    // For how long the hotel binds itself, and to what.
    agreedTo: (contract: Answer<ContractInfo>) => [
      [rentText('lblStartDate'), contract.data.startDate],
      [rentText('lblEndDate'), contract.data.endDate],
      ...goodsFacts(fullContract(contract)),
    ],
    // Without the customer's record or its flag this is no yes, and only a company may sign.
    allowsPerson: ({ extra }) => isCode(extra?.cusRef?.contractPersonSignFlag, 1),
    ownCompanySigns: () => true,
    party: ({ data }: Answer<ContractInfo>) =>
      t('addRentElecContractInfo.lblParty', { name: data.comName }),
    document: {
      // The document is found by the order's id; the contract's own reference stands in where no
      // order came along.
      path: ({ data, extra }: Answer<ContractInfo>) =>
        `/fac/facOrderInfo/viewPdf/${extra?.facOrderInfo?.id ?? data.sourceRefId}`,
      showText: text('btnShowContract'),
      downloadText: text('btnDownloadContract'),
    },
    legalSigns: true,
    canCorrectKnown: true,
    canDeleteSigners: true,
    withPapers: true,
    patience: { from: 3, pause: 500 },
    save: '/company/contractInfo/ajax/saveRentElecContractInfo2',
    saveText: text('btnSave'),
    // The message is awaited, so the user has dismissed it before the page is left.
    async goOn() {
      await alert(text('msgSaveSuccess'))
      goBack()
    },
  })
}

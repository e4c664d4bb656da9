// A hotel adds its papers to the contract for linen that it rents, and signs by hand.
import { asSeen, loadAgain } from '#blocks/decision'
import type { ContractInfo } from '#business/contracts'
import { type FullContract, fullContract, goodsBasis } from '#business/contracts/goods'
import { alert } from '#kit'
import { type Answer, goBack, type IsAsSeen, isCode, loadRecord, t, UrlParam } from '#runtime'
import { knownOf } from './entry'
import { SignerForm } from './signerForm'
import { signAddress, takeUpSigning } from './toPlatform'

const url = '/company/contractInfo/ajax/loadContractInfo'

const text = (key: string) => t(`addElectContractInfo.${key}`)
const rentText = (key: string) => t(`addRentElecContractInfo.${key}`)

/** The hotel has added its papers, and goes on at the platform. */
const isFilledIn = ({ contractState }: ContractInfo) => contractState > 1

export async function hotelForm(): Promise<void> {
  const id = UrlParam.texts().contractId ?? ''
  const main = document.querySelector('main')!
  const answer = await loadRecord<ContractInfo>(main, url, { id }, hotelForm)
  if (!answer) return
  if (isFilledIn(answer.data)) {
    await alert(rentText('msgFilledIn'))
    goBack()
  } else showForm(answer)
}

/** For how long the hotel binds itself, and to what. */
function termsWatch(answer: Answer<ContractInfo>, leave: () => void): IsAsSeen {
  let seen = fullContract(answer)
  return asSeen<FullContract>(
    () => [seen],
    (contract) => ({
      content: [
        [rentText('lblStartDate'), contract.startDate],
        [rentText('lblEndDate'), contract.endDate],
        ...goodsBasis(contract),
      ],
    }),
    () =>
      loadAgain<ContractInfo, FullContract>(
        url,
        { id: seen.id },
        (now) => {
          if (isFilledIn(now.data)) return { over: rentText('msgFilledIn'), end: leave }
          seen = fullContract(now)
          return { now: seen }
        },
        // What was entered may still be wanted.
        () => {},
      ),
  )
}

function showForm(answer: Answer<ContractInfo>): void {
  const { data: contract, extra } = answer
  const form: SignerForm = new SignerForm({
    steps: [t('addFacOrder.txtCreate'), t('addFacOrder.txtSign'), rentText('txtCustomerSign')],
    step: 2,
    contractId: String(contract.id),
    take: () => knownOf(contract.signerList?.[1] ?? {}),
    allowsPerson: () => isCode(extra?.cusRef?.contractPersonSignFlag, 1),
    ownCompanySigns: () => true,
    party: () => t('addRentElecContractInfo.lblParty', { name: contract.comName }),
    document: {
      path: () => `/fac/facOrderInfo/viewPdf/${extra?.facOrderInfo?.id ?? contract.sourceRefId}`,
      showText: text('btnShowContract'),
      downloadText: text('btnDownloadContract'),
    },
    legalSigns: true,
    canCorrectKnown: true,
    canDeleteSigners: true,
    withPapers: true,
    patience: { from: 3, pause: 500 },
    isAsSeen: termsWatch(answer, () => form.leave()),
    save: '/company/contractInfo/ajax/saveRentElecContractInfo2',
    saveText: text('btnSave'),
    afterRefusal: takeUpSigning(() => signAddress(contract.id)),
    async goOn() {
      await alert(text('msgSaveSuccess'))
      goBack()
    },
  })
}

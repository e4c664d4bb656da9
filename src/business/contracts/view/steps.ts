// What the screens of contracts offer to do.
import type { FullContract } from '#business/contracts/goods'
import { revocation } from '#business/contracts/revocation'
import { alert } from '#kit'
import { isHttp, isMaker, isWasher, openUrl, save, t } from '#runtime'
import type { ContractStep, Reload } from './contractView'

const text = (key: string) => t(`showContractInfo.${key}`)

/** The customer is the second party at the signing platform, which may give it another address every time. */
async function openSignAddress(
  { id: contractId }: FullContract,
  button: HTMLElement,
  reload: Reload,
  withoutAddress = text('msgNoLink'),
): Promise<void> {
  const found = await save<string>({
    url: '/company/contractInfo/getSignUrl',
    type: 'get',
    button,
    data: { sort: 1, contractId },
    stores: 'nothing',
    progress: t('common.txtLoading'),
    afterRefusal: reload,
  })
  if (!found) return
  if (isHttp(found.data ?? '')) openUrl(found.data)
  else await alert(withoutAddress)
}

export const sign = (step: Partial<ContractStep> = {}): ContractStep => ({
  text: text('btnSign'),
  id: 'btnSign',
  isMain: true,
  states: [2],
  by: 'cusComId',
  tap: (contract, button, reload) => openSignAddress(contract, button, reload),
  ...step,
})

/** Of a purchase: from then on both parties can sign. */
export const sendForSigning = (): ContractStep => ({
  text: text('btnSendSign'),
  id: 'btnSendSign',
  isMain: true,
  states: [0],
  async tap(contract, button, reload) {
    const sent = await save({
      url: '/company/contractInfo/ajax/sendDoc',
      type: 'get',
      button,
      data: { contractId: contract.id },
      afterRefusal: reload,
    })
    if (!sent) return
    await reload()
    if (isMaker()) await alert(text('msgSent'))
    else await openSignAddress(contract, button, reload, text('msgNoSignUrl'))
  },
})

export function revoke(when: ContractStep['when'] = isWasher): ContractStep {
  let reload: Reload
  const open = revocation(() => reload())
  return {
    text: text('btnRevoke'),
    id: 'btnRevoke',
    danger: true,
    states: [2],
    when,
    tap({ id }, _, load) {
      reload = load
      open(id)
    },
  }
}

/** The platform tells the server when somebody has signed; this asks it again. */
export const sync = (step: Partial<ContractStep> = {}): ContractStep => ({
  text: text('btnSync'),
  id: 'btnSync',
  states: [2],
  async tap({ rmTransactionId }, button, reload) {
    if (!rmTransactionId) return void alert(text('msgNotSent'))
    const asked = await save({
      url: '/company/contractInfo/notifyService',
      type: 'get',
      button,
      question: text('askSync'),
      data: { success: 1, contractId: rmTransactionId },
      afterRefusal: reload,
    })
    if (!asked) return
    await alert(text('msgSynced'))
    reload()
  },
  ...step,
})

/** The hotel's papers are in order. Who may say so is the server's to decide. */
export const approve = (): ContractStep => ({
  text: text('btnApprove'),
  id: 'btnApprove',
  isMain: true,
  states: [4],
  async tap({ id }, button, reload) {
    const approved = await save({
      url: '/company/contractInfo/ajax/saveCheckRentElecContractInfo',
      type: 'get',
      button,
      data: { contractId: id, checkState: 1 },
      afterRefusal: reload,
    })
    if (!approved) return
    await alert(text('msgApproved'))
    reload()
  },
})

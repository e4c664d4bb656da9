// The receipt for linen that was bought from its maker.
import type { FullContract } from '#business/contracts/goods'
import { type ContractStep, contractView, sign } from '#business/contracts/view'
import { alert } from '#kit'
import { initWindowReady, isHttp, openUrl, t } from '#runtime'

const text = (key: string) => t(`showContractInfo.${key}`)

/** Both parties have to be named before anybody can sign. */
const isComplete = ({ signerList }: FullContract) => (signerList?.length ?? 0) > 1

/** Says who signs, which begins the signing. */
const begin = (step: Pick<ContractStep, 'states' | 'by' | 'when'>): ContractStep => ({
  text: text('btnSendSign'),
  isMain: true,
  tap: ({ id }) =>
    openUrl(`/html/company/contractInfo/addPurchaseReceiveElectContractInfo.html?contractId=${id}`),
  ...step,
})

initWindowReady({
  plusReady() {
    contractView({
      readIn: [3],
      steps: [
        begin({ states: [0], by: 'comId' }),
        begin({ states: [1], by: 'cusComId' }),
        begin({ states: [2], by: 'cusComId', when: (contract) => !isComplete(contract) }),
        sign({
          when: isComplete,
          tap({ signerList }) {
            const address = signerList[1]?.signUrl ?? ''
            return isHttp(address) ? openUrl(address) : alert(text('msgNoAddress'))
          },
        }),
      ],
    })
  },
})

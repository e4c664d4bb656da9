// The hotel's side of a contract for rented linen, while the contract still waits for it.
import type { ContractInfo } from '#business/contracts'
import { hotelForm } from '#business/contracts/signerForm'
import { alert } from '#kit'
import { goBack, initWindowReady, loadRecord, t, UrlParam } from '#runtime'

initWindowReady({ plusReady: begin })

async function begin(): Promise<void> {
  const main = document.querySelector('main')!
  const id = UrlParam.texts().contractId
  const url = '/company/contractInfo/ajax/loadContractInfo'
  const answer = await loadRecord<ContractInfo>(main, url, { id }, begin)
  if (!answer) return
  if (answer.data.contractState > 1) {
    alert(t('addRentElecContractInfo.msgFilledIn')).then(() => goBack())
  } else hotelForm(answer)
}

// A saved signer goes on at the signing platform, at the address that the server has got there for the second party.

import type { ContractSigner } from '#business/contracts'
import { alert, confirm } from '#kit'
import { type Answer, askAside, isHttp, loadInPlace, t } from '#runtime'

export interface Platform {
  /** Said before the way leads there. */
  started: string
  /** Asks for the address, where the answer of the save can lack it: an earlier try was stored, and its answer got lost. */
  findAddress?: () => Promise<string | false | undefined>
  /** The platform has no address for the party. */
  withoutAddress: () => unknown
}

/** Some calls answer the contract, others only its signers. */
const addressIn = (data?: ContractSigner[] | { signerList?: ContractSigner[] }) =>
  (Array.isArray(data) ? data : data?.signerList)?.[1]?.signUrl

/** Where the customer of a contract signs, as far as the platform has been told of it. */
export async function signAddress(contractId: unknown): Promise<string | false | undefined> {
  const url = '/company/contractInfo/getSignUrl'
  return (await askAside<string>(url, { sort: 1, contractId }))?.data
}

/**
 * For after a refusal: an earlier try may have begun the signing, and its answer got lost. What was corrected since comes
 * too late.
 */
export const takeUpSigning =
  (findAddress: Platform['findAddress']) =>
  async (leave: (address: string) => void): Promise<void> => {
    const address = (await findAddress?.()) || ''
    if (isHttp(address) && (await confirm(t('addSendElectContractInfo.askGoOn')))) leave(address)
  }

export async function toPlatform({ data }: Answer, platform: Platform): Promise<void> {
  const address = addressIn(data) || (await platform.findAddress?.()) || ''
  if (!isHttp(address)) return void platform.withoutAddress()
  await alert(platform.started)
  // Whoever comes back from there has signed, perhaps: they are to see the record as it is by then, and not this form.
  loadInPlace(address, true)
}

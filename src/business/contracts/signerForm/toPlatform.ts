// A saved signer goes on at the signing platform, at the address that the server has got there for the second party.

import type { ContractSigner } from '#business/contracts'
import { alert } from '#kit'
import { type Answer, fireReloadList, isHttp, loadInPlace } from '#runtime'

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

export async function toPlatform({ data }: Answer, platform: Platform): Promise<void> {
  const address = addressIn(data) || (await platform.findAddress?.()) || ''
  if (!isHttp(address)) return void platform.withoutAddress()
  await alert(platform.started)
  // Whoever comes back from there has signed, perhaps: they are to see the record as it is by then, and not this form.
  fireReloadList()
  loadInPlace(address, true)
}

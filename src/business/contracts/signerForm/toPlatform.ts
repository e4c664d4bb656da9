// A saved signer goes on at the signing platform, at the address that the server has got there for the second party.
import type { ContractSigner } from '#business/contracts'
import { alert } from '#kit'
import { type Answer, isHttp, loadInPlace } from '#runtime'

interface Platform {
  /** Said before the way leads there. */
  started: string
  /** The answer of the save has no address. */
  withoutAddress: () => unknown
}

/** Some calls answer the contract, others only its signers. */
const addressIn = (data?: ContractSigner[] | { signerList?: ContractSigner[] }) =>
  (Array.isArray(data) ? data : data?.signerList)?.[1]?.signUrl ?? ''

export async function toPlatform(
  { data }: Answer,
  { started, withoutAddress }: Platform,
): Promise<void> {
  const address = addressIn(data)
  if (!isHttp(address)) return void withoutAddress()
  await alert(started)
  // Whoever comes back from there has signed, perhaps: they are to see the record as it is by then, and not this form.
  loadInPlace(address, true)
}

// Signers whom the company has entered before. Each question is asked once while the screen is open.

import type { SavedSigner } from '#business/contracts'
import { askAside, type ListPage, networkError, rowsOf } from '#runtime'

const url = '/company/contractCredentialSigner/loadContractCredentialSignerList'

type MaySign = (signer: SavedSigner) => boolean

export class SavedSigners {
  private readonly known = new Map<string, SavedSigner[]>()

  /** `findRule` tells who can sign the contract at all. */
  constructor(private readonly findRule: () => Promise<MaySign>) {}

  /** Those of a type, perhaps only those whose name holds a word; or why they can't be told. */
  async find(signType: string, word = ''): Promise<SavedSigner[] | string> {
    const key = `${signType}_${word}`
    const known = this.known.get(key)
    if (known) return known
    const name = signType === '1' ? 'credentialComName' : 'signUser'
    const [answer, maySign] = await Promise.all([
      askAside<ListPage<SavedSigner>>(url, { signType, ...(word && { [name]: word }) }),
      this.findRule(),
    ])
    if (!answer) return networkError()
    const found = rowsOf(answer.data).filter(maySign)
    this.known.set(key, found)
    return found
  }

  /** One was deleted. */
  remove({ id }: SavedSigner): void {
    for (const [key, signers] of this.known) {
      this.known.set(
        key,
        signers.filter((signer) => signer.id !== id),
      )
    }
  }
}

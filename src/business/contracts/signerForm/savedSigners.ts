// Signers whom the company has entered before. Each question is asked once while the screen is open.

import type { SavedSigner } from '#business/contracts'
import { askAside, type ListPage, networkError, rowsOf } from '#runtime'

const url = '/company/contractCredentialSigner/loadContractCredentialSignerList'

export class SavedSigners {
  private readonly known = new Map<string, SavedSigner[]>()

  /** Those of a type, perhaps only those whose name holds a word; or why they can't be told. */
  async find(signType: string, word = ''): Promise<SavedSigner[] | string> {
    const key = `${signType}_${word}`
    const known = this.known.get(key)
    if (known) return known
    const name = signType === '1' ? 'credentialComName' : 'signUser'
    const query = { signType, ...(word && { [name]: word }) }
    const answer = await askAside<ListPage<SavedSigner>>(url, query)
    if (!answer) return networkError()
    const found = rowsOf(answer.data)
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

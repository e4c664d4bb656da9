// All signers of a type in a sheet over the form. A tap takes one; on some forms they can be deleted, too.
import { deleteAction, swipeItem } from '#blocks/list'
import type { SavedSigner } from '#business/contracts'
import { openSheet, render, repeat, stateBox, swipeRow } from '#kit'
import { t } from '#runtime'
import type { SavedSigners } from './savedSigners'
import { signerRow } from './signerRow'

const text = (key: string) => t(`addElectContractInfo.${key}`)

interface ChooserOptions {
  signers: SavedSigners
  signType: string
  canDelete?: boolean
  take: (signer: SavedSigner) => unknown
}

/**
 * The list element is created once and stays in the sheet; `draw` replaces its content with the
 * signers, a failure or the empty state.
 */
export function openSignerChooser({ signers, signType, canDelete, take }: ChooserOptions): void {
  const list = document.createElement('ul')
  list.className = 'list'
  swipeRow(list)

  const row = (signer: SavedSigner) => {
    const choose = () => {
      // The sheet closes before `take` runs, so whatever that opens or changes isn't covered by
      // it.
      sheet.close()
      take(signer)
    }
    const deletion = {
      url: '/company/contractCredentialSigner/updateState',
      data: ({ id }: SavedSigner) => ({ id: [id] }),
      question: text('msgConfirmDelete'),
      done: text('msgDeleted'),
    }
    // The signer is dropped from `signers` first, because `draw` asks there again for what to
    // show.
    const remove = () => {
      signers.remove(signer)
      draw()
    }
    const actions = canDelete ? [deleteAction(signer, deletion, remove, () => {})] : []
    return swipeItem(signerRow(signer, choose), actions)
  }

  async function draw(): Promise<void> {
    const found = await signers.find(signType)
    // `find` answers a text where it failed, and a list otherwise; the text has to be ruled out
    // first, as it has a length, too.
    if (typeof found === 'string') render(stateBox('failed', found, draw), list)
    else if (!found.length) render(stateBox('empty', text('msgNoSigner')), list)
    else
      render(
        repeat(found, ({ id }) => id, row),
        list,
      )
  }

  render(stateBox('loading'), list)
  const sheet = openSheet(list, { title: text('dlgSignerTitle') })
  // Not awaited: the sheet is open with its loading state while the signers are looked for.
  draw()
}

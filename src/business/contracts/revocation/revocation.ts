// A contract that was sent for signing is taken back, with a reason.
import { FormSheet, noteField } from '#blocks/form'
import { alert, confirm, html } from '#kit'
import { save, t } from '#runtime'

const text = (key: string) => t(`showContractInfo.${key}`)

/** Gives what opens the form for a contract; `done` runs once it is taken back, or may be. */
export function revocation(done: () => unknown): (contractId: number) => void {
  let id: number
  const sheet: FormSheet = new FormSheet({
    title: text('btnRevoke'),
    fields: html`<div class="fields">
      ${noteField({ name: 'reason', label: text('lblReason') })}
    </div>`,
    buttons: [{ text: text('btnConfirmRevoke'), id: 'btnConfirmRevoke', tap: revoke }],
  })

  async function revoke(button: HTMLElement) {
    const { reason } = sheet.values
    const title = t('common.msgTitle')
    const saved = await save({
      url: '/company/contractInfo/revokeContract',
      type: 'get',
      button,
      check: () => (reason ? undefined : text('msgNoReason')),
      data: async () =>
        (await confirm(text('askRevoke'), { title, danger: true })) ? { id, reason } : undefined,
      // It may have been signed meanwhile. The reason stays for another try.
      afterRefusal() {
        sheet.close()
        done()
      },
    })
    if (!saved) return
    sheet.close()
    sheet.form.reset()
    await alert(text('msgRevoked'))
    done()
  }

  return (contractId) => {
    id = contractId
    sheet.open()
  }
}

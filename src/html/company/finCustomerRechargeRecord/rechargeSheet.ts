// The form for money that a customer has paid in cash or by a bank transfer.
import { asSeen, type DecidedBy, loadAgain } from '#blocks/decision'
import { FormSheet, noteField } from '#blocks/form'
import type { ListScreen } from '#blocks/list'
import type { FinCustomerRechargeRecord } from '#business/payments'
import { alert, html, showProgress } from '#kit'
import { isAmount, type ListPage, money, rowsOf, save, signedKeyboard, t } from '#runtime'

type Recharge = Partial<FinCustomerRechargeRecord>

const text = (key: string) => t(`recharge.${key}`)

/** A correction takes money back, so it can be less than nothing, but not nothing. */
function faultIn({ rechargeAmount = '' }: Record<string, string>): string | undefined {
  if (!rechargeAmount) return text('msgRechargeAmountNotNull')
  const isRight = isAmount(rechargeAmount) && Number(rechargeAmount) !== 0
  return isRight ? undefined : text('msgRechargeAmountWrong')
}

const newestOne: DecidedBy<Recharge> = ({ id, rechargeAmount, createTime }) => ({
  content: [[text('lblRechargeAmount'), id, id ? `${money(rechargeAmount)} ${createTime}` : '']],
})

/** Gives what opens it. */
export function rechargeSheet(
  cusComId: string,
  url: string,
  list: ListScreen<FinCustomerRechargeRecord>,
): () => void {
  /** What the list began with when the form was opened: an empty one with `{}`, one still on its way with nothing. */
  let newest: Recharge | undefined

  /** Two people may hold the same transfer in their hands, each with this form open. */
  async function isFirst(wasTried?: boolean): Promise<boolean> {
    const showAgain = () =>
      loadAgain<ListPage<Recharge>, Recharge>(
        url,
        { ...list.sent, page: 1, pageSize: 1 },
        ({ data }) => {
          newest = rowsOf<Recharge>(data)[0]
          return { now: newest ?? {}, end: list.refresh }
        },
        list.refresh,
      )
    const seen = newest ?? list.records[0] ?? {}
    return asSeen(() => [seen], newestOne, showAgain)(wasTried)
  }

  async function book(button: HTMLElement) {
    const saved = await save({
      url: '/company/finCustomerRechargeRecord/ajax/saveFinCustomerRechargeRecord',
      button,
      check: () => faultIn(sheet.values),
      data: () => ({ cusComId, ...sheet.values }),
      isAsSeen: isFirst,
      // Equal amounts are normal: only who holds the money can say which record it is.
      repeats: {
        lookIn: `/html/company/finCustomerRechargeRecord/listFinCustomerRechargeRecord.html?comId=${encodeURIComponent(cusComId)}`,
      },
    })
    if (!saved) return
    sheet.form.reset()
    sheet.close()
    // The next one is compared with this.
    await showProgress(list.refresh(), t('common.txtLoading'))
    await alert(t('common.msgSaveSuccess'))
  }

  const sheet: FormSheet = new FormSheet({
    title: text('dlgTitle'),
    fields: html`<div class="fields">
      <label class="field">
        <span>${text('lblAmount')}</span>
        <input
          data-signed
          inputmode=${signedKeyboard()}
          id="rechargeAmount"
          name="rechargeAmount"
          placeholder=${text('txtRechargeAmount')}
          autocomplete="off"
        />
      </label>
      ${noteField({ name: 'note', label: text('lblNote') })}
    </div>`,
    buttons: [{ text: t('common.btnSave'), id: 'btnSaveRecharge', tap: book }],
  })
  return () => {
    if (sheet.open()) newest = list.isAnswered ? (list.records[0] ?? {}) : undefined
  }
}

import { recordRow } from '#blocks/record'
import { html, openSheet } from '#kit'
import { addAmounts, t, toFixed } from '#runtime'

const text = (key: string) => t(`showFacOrder.${key}`)

/** Shows how much of an amount the balance pays, and what is left for WeChat. Nothing when the buyer leaves. */
export function shareOfBalance(due: number, balance: number): Promise<number | undefined> {
  const useBalance = addAmounts([Math.min(due, balance)])
  const row = (key: string, amount: number) => recordRow(text(key), toFixed(amount, 2))
  return new Promise((resolve) => {
    openSheet(
      html`${row('lblNeedPayAmount', due)}
      ${row('lblWeixinPayAmount', addAmounts([due, -useBalance]))}
      ${row('lblBalancePayAmount', useBalance)}`,
      {
        title: text('dlgMultiPayTitle'),
        onClose: () => resolve(undefined),
        buttons: [
          {
            text: text('btnToPay'),
            kind: 'primary',
            tap(sheet) {
              sheet.close()
              resolve(useBalance)
            },
          },
        ],
      },
    )
  })
}

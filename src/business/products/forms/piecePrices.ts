// What each department gets for a piece, a line for each of them. The lines are known once the record is there.
import { type Field, part } from '#blocks/recordScreen'
import type { CompanyProductInfo, DeptPrice, ProductInfo } from '#business/products'
import type { DeptInfo } from '#business/staff'
import { html, live, nothing } from '#kit'
import { type Answer, enter, isCode, renew, type Texts, t, unedited, valuesOf } from '#runtime'

type Line = Partial<DeptPrice> & Pick<DeptPrice, 'deptId'>

/** `priceField` is what is typed; a price that it doesn't replace goes along as it was. */
function piecePrices<T>(
  linesOf: (answer: Answer) => Line[],
  priceField: 'price' | 'newPrice',
): Field<T> {
  let lines: Line[] = []
  /** The prices as the server has them, by department. */
  let now: Texts = {}
  let prices = unedited(now)
  let changed = () => {}

  const type =
    ({ deptId }: Line) =>
    ({ target }: Event) => {
      prices = enter(prices, { [deptId]: (target as HTMLInputElement).value })
      changed()
    }
  const row = (line: Line, index: number) => {
    const { refId = '', deptId, deptName, price = '' } = line
    const typed = valuesOf(prices)[deptId] ?? ''
    const id = `piecePrice${deptId}`
    const hidden = (name: string, value: unknown) =>
      html`<input type="hidden" name="priceList[${index}].${name}" value=${value} />`
    return html`<div class="row">
      <label for=${id}>${deptName} ${t('addProductInfo.lblPrice')}</label>
      <input
        id=${id}
        .value=${live(typed)}
        inputmode="decimal"
        validateType="decimal"
        autocomplete="off"
        @input=${type(line)}
      />
      ${hidden('refId', refId)}${hidden('deptId', deptId)}${hidden(priceField, typed)}
      ${priceField === 'newPrice' ? hidden('price', price) : nothing}
    </div>`
  }

  return {
    ...part<T>(
      {
        view: () =>
          html`<section class="card">
            <h3>${t('addProductInfo.lblPiecePrices')}</h3>
            ${lines.map(row)}
          </section>`,
        begin(tell) {
          changed = tell
        },
        take() {
          prices = renew(prices, now)
        },
        get draft() {
          return Object.keys(prices.typed).length ? prices : undefined
        },
        restore(draft) {
          prices = renew(draft, now)
          changed()
        },
      },
      { on: ['edit'] },
    ),
    complete(answer) {
      lines = linesOf(answer)
      now = Object.fromEntries(lines.map(({ deptId, price }) => [deptId, String(price ?? '')]))
    },
  }
}

/** A company's product has a price for each department, stored or not. */
export const companyPrices = (): Field<CompanyProductInfo> =>
  piecePrices(({ deptList, priceList }) => {
    const prices: DeptPrice[] = priceList ?? []
    const depts: DeptInfo[] = deptList ?? []
    return depts.map(({ deptId, deptName }) => ({
      ...prices.find((price) => isCode(price.deptId, deptId)),
      deptId,
      deptName,
    }))
  }, 'price')

/** Of a customer's product a new price may be valid from a later month on, so the present one goes along. */
export const customerPrices = (): Field<ProductInfo> =>
  piecePrices(({ data }) => data?.priceList ?? [], 'newPrice')

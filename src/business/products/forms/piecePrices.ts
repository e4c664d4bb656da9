// What each department gets for a piece, a line for each of them. The lines are known once the record is there.
import type { Field } from '#blocks/recordScreen'
import type { CompanyProductInfo, DeptPrice, ProductInfo } from '#business/products'
import type { DeptInfo } from '#business/staff'
import { html, nothing } from '#kit'
import { type Answer, isCode, t } from '#runtime'
import './piecePrices.css'

type Line = Partial<DeptPrice> & Pick<DeptPrice, 'deptId'>

/** `priceField` is what is typed; a price that it doesn't replace goes along as it was. */
function piecePrices<T>(
  linesOf: (answer: Answer) => Line[],
  priceField: 'price' | 'newPrice',
): Field<T> {
  let lines: Line[] = []
  let former: Line[] = []
  const ofSameDept = (all: Line[], { deptId }: Line) =>
    all.find((each) => isCode(each.deptId, deptId))
  return {
    label: '',
    on: ['edit'],
    look: 'wide',
    async prepare(loading) {
      const answer = await loading
      const now = answer ? linesOf(answer) : []
      former = lines
      // What is typed stands in a row: it must not become another department's when one goes meanwhile.
      const known = former.map((line) => ofSameDept(now, line) ?? line)
      lines = [...known, ...now.filter((line) => !ofSameDept(known, line))]
      return true
    },
    news: (values) =>
      lines.flatMap((line, row) => {
        const { deptName, price = '' } = line
        const before = ofSameDept(former, line)?.price ?? ''
        const typed = (values as Record<string, string>)[`priceList[${row}].${priceField}`]
        // A price that nobody touches here goes out as others have set it.
        const isContested = new Set([before, typed ?? '', price].map(Number)).size === 3
        return isContested ? [`${deptName} ${t('addProductInfo.lblPrice')}：${price}`] : []
      }),
    input: () =>
      html`<div class="piece-prices">
        ${lines.map(({ refId = '', deptId, deptName, price = '' }, row) => {
          const hidden = (name: string, value: unknown) =>
            html`<input type="hidden" name="priceList[${row}].${name}" value=${value} />`
          const name = `priceList[${row}].${priceField}`
          return html`<div class="row">
            <label for=${name}>${deptName} ${t('addProductInfo.lblPrice')}</label>
            <input
              id=${name}
              name=${name}
              value=${price}
              inputmode="decimal"
              validateType="decimal"
              autocomplete="off"
            />
            ${hidden('refId', refId)}${hidden('deptId', deptId)}
            ${priceField === 'newPrice' ? hidden('price', price) : nothing}
          </div>`
        })}
      </div>`,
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

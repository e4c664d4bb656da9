// What each customer had collected and delivered, and is still owed, with the kinds of linen side by side.
import { dateRangeRow } from '#blocks/form'
import { ReportScreen } from '#blocks/report'
import { type Area, areasIn, type ProductCount } from '#business/reports/washingCounts'
import { initWindowReady, t } from '#runtime'

/**
 * The prefix is that of showCustomerWashingCountReport, not of this screen.
 */
const text = (key: string) => t(`showCustomerWashingCountReport.${key}`)

/**
 * Title key and field of the columns that each kind of linen gets, in this order. `as const` keeps
 * the field names exact, so that `found[count]` below can be typed.
 */
const counts = [
  ['thGet', 'getCount'],
  ['thBack', 'backCount'],
  ['thOwe', 'oweCount'],
] as const

initWindowReady({
  plusReady() {
    new ReportScreen<Area>({
      url: '/workOrderReport/ajax/loadCustomerWashingCount',
      queryTitle: text('dlgTitle'),
      query: dateRangeRow(),
      report(answer) {
        // The kinds decide how wide the table is: 4 of them make 1 + 4 × 3 = 13 columns. Without a
        // list only the customer's name is left.
        const kinds = (answer.productList ?? []) as ProductCount[]
        return {
          columns: [
            { title: t('common.lblCusComName'), pinned: 128, value: ({ name }) => name },
            ...kinds.flatMap(({ productId, productName }) =>
              counts.map(([title, count]) => ({
                group: productName,
                title: text(title),
                kind: 'count' as const,
                // Kinds are matched by id, not by name. A customer without an entry for the kind
                // gets a blank, which stays distinct from a counted 0.
                value(area: Area) {
                  const found = area.counts.find((each) => each.productId === productId)
                  return found ? found[count] : ''
                },
              })),
            ),
          ],
          bands: [{ rows: areasIn(answer) }],
        }
      },
    })
  },
})

// /report/…: exports.
import type { Calls } from './call'
import { spreadsheet } from './download'

export const report: Calls = {
  '/report/exportProductPriceReportToExcel': ({ world, staff, params }) => {
    const cusComId = params.number('cusComId')
    // Always limited to the company of the one who asks. Without a customer, or with 0, the prices
    // for all its customers are listed.
    const products = world.products.where(
      (product) => product.comId === staff.comId && (!cusComId || product.cusComId === cusComId),
    )
    // The price is turned into a number for the sheet, and a customer that is not found leaves its
    // cell empty.
    return spreadsheet('品类价格', [
      ['客户', '品类', '规格', '单价'],
      ...products.map(({ cusComId, productName, spec, price }) => [
        world.companies.get(cusComId)?.comName ?? '',
        productName,
        spec,
        Number(price),
      ]),
    ])
  },
}

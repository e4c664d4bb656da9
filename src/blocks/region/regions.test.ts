/*
 * Looks up codes and addresses in the table that `regionTable` really loads, so the expected names
 * depend on its data as well as on the search.
 */
import { expect, test } from 'vitest'
import { findRegions, regionName, regionTable } from './regions'

test.each([
  ['330110', '浙江省 杭州市 余杭区'],
  ['浙江省杭州市余杭区', '浙江省 杭州市 余杭区'],
  ['上海市松江区泽润路188号', '上海市 上海市 松江区'],
  ['上海市上海市松江区', '上海市 上海市 松江区'],
  ['海南省琼海市', '海南省 省直辖县 琼海市'],
  // Merged into its neighbours in 2021.
  ['330103', '浙江省 杭州市'],
  ['浙江省杭州市下城区', '浙江省 杭州市'],
  ['余杭区仓前街道', ''],
  ['', ''],
])('%s lies in %s', async (known, regions) => {
  const found = findRegions(await regionTable(), known)
  expect(found.map(({ text }) => text).join(' ')).toBe(regions)
})

test.each([
  ['330110', '浙江省杭州市余杭区'],
  ['110101', '北京市东城区'],
  ['500229', '重庆市城口县'],
  ['469002', '海南省琼海市'],
])('%s is called %s', async (code, name) => {
  const table = await regionTable()
  expect(regionName(findRegions(table, code))).toBe(name)
  // The way back from the name: 469002 loses its group 省直辖县 there, and is still found by looking
  // within each city.
  expect(findRegions(table, name).pop()?.value).toBe(code)
})

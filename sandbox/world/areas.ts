// Provinces with their cities and districts, under the codes that the client's own table has.
import { areaList } from '@vant/area-data'

interface Area {
  value: string
  text: string
}

/** The areas directly under another; the provinces for anything that is none. */
export function areasUnder(pid: string): Area[] {
  const { province_list, city_list, county_list } = areaList
  const [, province = '', city = ''] = /^(\d\d)(\d\d)\d\d$/.exec(pid) ?? []
  const level = !province ? province_list : city === '00' ? city_list : county_list
  const within = city === '00' ? province : province + city
  return Object.entries(level)
    .filter(([value]) => value.startsWith(within))
    .map(([value, text]) => ({ value, text }))
}

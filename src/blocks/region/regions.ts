// Provinces, cities and districts with their official codes (GB/T 2260). The table is large and loads on first use.

import { distinct } from '#runtime'

export interface Region {
  /** Six digits: two for the province, two for the city, two for the district. */
  value: string
  text: string
}

export interface RegionTable {
  provinces: Region[]
  /** The cities of a province, or the districts of a city. */
  within(region: Region): Region[]
}

const regionsIn = (list: Record<string, string>): Region[] =>
  Object.entries(list).map(([value, text]) => ({ value, text }))

const isProvince = ({ value }: Region) => value.endsWith('0000')

export async function regionTable(): Promise<RegionTable> {
  const { areaList } = await import('@vant/area-data')
  const cities = regionsIn(areaList.city_list)
  const districts = regionsIn(areaList.county_list)
  return {
    provinces: regionsIn(areaList.province_list),
    within: (region) =>
      isProvince(region)
        ? cities.filter(({ value }) => value.startsWith(region.value.slice(0, 2)))
        : districts.filter(({ value }) => value.startsWith(region.value.slice(0, 4))),
  }
}

/** Of places that belong to no city the table has only a group: there they stand for themselves. */
export const citiesOf = ({ within }: RegionTable, province: Region): Region[] =>
  within(province).flatMap((city) => {
    if (city.value.slice(2, 4) === '90') return within(city)
    // The counties of a city that is a province.
    return city.text === '县' ? [] : [city]
  })

/** As an address begins: a city that is the province stands there once, and what is only a group of districts doesn't. */
export const regionName = (regions: Region[]): string =>
  distinct(regions.map(({ text }) => text))
    .filter((text) => !/^(县|.*直辖县.*)$/.test(text))
    .join('')

/**
 * Province, city and district of a code, or of an address that begins with their names. Of a district that has been
 * merged since, or an address that names none, the larger regions are found.
 */
export function findRegions({ provinces, within }: RegionTable, known: string): Region[] {
  const isCode = /^\d{6}$/.test(known)
  const found: Region[] = []
  let rest = known
  const enter = (region: Region | undefined) => {
    if (!region) return false
    found.push(region)
    if (rest.startsWith(region.text)) rest = rest.slice(region.text.length)
    return true
  }
  const isMeant = ({ value, text }: Region) =>
    isCode ? known.startsWith(value.replace(/(00)+$/, '')) : rest.startsWith(text)
  if (!enter(provinces.find(isMeant))) return found
  const cities = within(found[0]!)
  // Addresses leave out a city that is the province, or none but a name for what belongs to no city.
  const city = cities.find(isMeant) ?? cities.find((each) => within(each).some(isMeant))
  if (enter(city)) enter(within(city!).find(isMeant))
  return found
}

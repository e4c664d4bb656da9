import { area, type Field, lines, place, text } from '#blocks/recordScreen'
import type { CompanyInfo } from '#business/companies'
import { type ComType, getLoginInfo, t } from '#runtime'

/** Forms of customers hold more than the company. */
const within = <T extends CompanyInfo>(fields: Field<CompanyInfo>[]) =>
  fields as unknown as Field<T>[]

const label = (key: string) => t(`company.${key}`)

/** Whom to ask for there. A landline is longer than a mobile number. */
export const contactFields = <T extends CompanyInfo>(): Field<T>[] =>
  within([
    text('linkName', label('lblLinkName'), { max: 50 }),
    text('tel', label('lblTel'), { max: 13 }),
  ])

/** Where it is: in words, and on the map. */
export const addressFields = <T extends CompanyInfo>({
  label: addressLabel = label('lblAddress'),
  withRegion = false,
} = {}): Field<T>[] =>
  within([
    ...(withRegion
      ? [
          area<CompanyInfo>('areaId', label('lblRegion'), {
            shows: 'orgInfo',
            province: 'provinceId',
            city: 'cityId',
          }),
        ]
      : []),
    lines('address', addressLabel, { max: 200 }),
    place('gps', label('lblGps'), {
      keyword: ({ comName = '', address = '' }) => `${comName} ${address}`,
    }),
  ])

/**
 * For rows that only users of some kinds of companies see: `{ ...forCompanies('01') }`. For all others they are sent as
 * they stand.
 */
export const forCompanies = (...types: ComType[]) => ({
  when: () => types.includes(getLoginInfo().comType as ComType),
})

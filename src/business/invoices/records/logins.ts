// Under which logins the server acts at the tax bureau. No screen shows a password.
import { choice, type Field, picked, secret, text, unseen } from '#blocks/recordScreen'
import { type FpIssueStaff, type FpMerchantInfo, merchantNames } from '#business/invoices'
import { t } from '#runtime'

/**
 * Describes the fields of two kinds of logins for the screens that add, edit and show them. Where
 * a field names its screens in "on", it belongs to those alone; so one name may stand twice, as a
 * plain text to be read and as an entry with its own label or check. Issuers are spelled out field
 * by field, while merchants follow the order of merchantNames.
 */
const issuer = (name: string) => t(`fpIssueStaff.${name}`)
/**
 * The key goes before the value to find its label: "opt" and "1" give opt1. Regions pass no key,
 * so "gansu" is itself the name of its label.
 */
const choicesOf = (values: string[], key = '') =>
  values.map((value) => ({ value, text: issuer(key + value) }))

export const userTypes = () => choicesOf(['1', '2', '3', '7'], 'opt')

/** The tax bureau's own regions: some cities have one. */
export const areas = () =>
  choicesOf([
    'guizhou',
    'fujian',
    'beijing',
    'gansu',
    'zhejiang',
    'yunnan',
    'hainan',
    'sichuan',
    'ningxia',
    'jilin',
    'liaoning',
    'qinghai',
    'shaanxi',
    'jiangsu',
    'shanxi',
    'chongqing',
    'jiangxi',
    'shandong',
    'guangdong',
    'hunan',
    'anhui',
    'qingdao',
    'xiamen',
    'dalian',
    'ningbo',
    'shenzhen',
    'neimeng',
    'shanghai',
    'xinjiang',
    'xizang',
    'henan',
    'guangxi',
    'hebei',
    'heilongjiang',
    'hubei',
    'tianjin',
  ])

/**
 * A new issuer has to be given in full. With isNew false nothing marked by this flag is required,
 * and the labels change too: cname is then labelled by name.
 */
export function issuerFields(isNew = false): Field<FpIssueStaff>[] {
  const required = isNew
  const labelOf = (name: string, inViews: string) => issuer(isNew ? name : inViews)
  const known = { on: ['edit' as const, 'show' as const] }
  const told = { on: ['show' as const] }
  // Spread into the options of single fields, which add a hint or a check of their own. It carries
  // required along, so these entries are demanded only of a new issuer.
  const entered = { on: ['add' as const, 'edit' as const], required }
  return [
    unseen('id', { on: ['edit'] }),
    picked('staffId', issuer('staffName'), { on: ['add'], from: 'staff', shows: 'staffName' }),
    text('areaCode', issuer('lblAreaCode'), told),
    choice('areaCode', labelOf('areaCode', 'lblAreaCode'), areas(), {
      ...entered,
      hint: issuer('phArea'),
    }),
    text('businessName', issuer('businessName'), known),
    text('businessNo', issuer('businessNo'), known),
    text('cname', labelOf('cname', 'name'), { required }),
    text('idNo', issuer('idNo'), told),
    text('idNo', issuer('lblIdNo'), { ...entered, check: 'idNo' }),
    text('mobile', issuer('mobile'), { required, check: 'mobile' }),
    text('userName', issuer('lblUserName'), told),
    text('userName', issuer('userName'), entered),
    secret('userPwd', issuer('userPwd')),
    choice('userType', issuer('userType'), userTypes(), {
      required,
      hint: issuer('phUserType'),
    }),
    text('createTime', issuer('createTime'), told),
    text('note', issuer('note'), told),
  ]
}

const requiredOfMerchant = ['id', 'comName', 'nsrsbh', 'dlsf', 'dlzh', 'dq', 'xm']
/**
 * What a new record begins with; names that aren't listed here get no preset.
 */
const merchantBegins: Record<string, string> = { grantState: '0', state: '1' }

/** The user gives a new record its key. */
export const merchantFields = (): Field<FpMerchantInfo>[] => [
  ...merchantNames.map((name) => {
    const label = t(`fpMerchantInfo.${name}`)
    if (name === 'dlmm')
      return secret<FpMerchantInfo>(name, label, { required: true, on: ['add', 'edit', 'show'] })
    // The key can be typed only when adding. For editing, the unseen field at the end carries it
    // instead, so it stays with the record without being changed.
    return text<FpMerchantInfo>(name, label, {
      ...(name === 'id' && { on: ['add', 'show'] }),
      required: requiredOfMerchant.includes(name),
      preset: merchantBegins[name],
    })
  }),
  // The first of a name is the one that the list shows.
  unseen('id', { on: ['edit'] }),
]

// What an older company centre offers to administrators of the platform.
import type { Entry } from '#blocks/menu'
import { type PlatformRights, platformGroups } from '#business/platform/menu'
import { t } from '#runtime'

/**
 * Split at any run of white space, because the text holds line breaks and indentation. The order
 * here becomes the order of the menu, and a folder in front, as in `report/index`, tells screens
 * of the same name apart.
 */
const screens = `companyInfo/listCompanyInfo listOrderInfoForSys listContractOrderInfoForSys
  listContractInfoForSys reNotifyContract listOverduePayPlanForSys listApplyment clearWashingData
  report/index listWorkOrderInfo orderInfo/listOrderInfo sendMessage weixinPayUnFreeze pm/index`.split(
  /\s+/,
)

export function platformEntries(rights: PlatformRights): Entry[] {
  const entries = platformGroups(rights).flatMap((group) => group.entries)
  // A screen without an entry yields an empty list, which `flatMap` drops.
  const [companies, ...others] = screens.flatMap(
    (screen) => entries.find(({ url }) => url?.includes(`/${screen}.html`)) ?? [],
  )
  return companies ? [{ ...companies, text: t('sysManage.btnCredit') }, ...others] : []
}

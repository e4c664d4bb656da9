import { type Answer, t } from '#runtime'

/** Both parties can open the form, and the one that delivers would enter itself. */
export const signedByCustomer = ({ data }: Answer<{ cusComName: string }>): string =>
  t('addSendElectContractInfo.lblParty', { name: data.cusComName })

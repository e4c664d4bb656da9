import { type Answer, t } from '#runtime'

/** Both parties can open the form, and the one that delivers would enter itself. */
export const signedByCustomer = ({ data }: Answer<{ cusComName: string } | undefined>): string =>
  data ? t('addSendElectContractInfo.lblParty', { name: data.cusComName }) : ''

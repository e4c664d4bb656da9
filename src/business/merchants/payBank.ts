/** The channels at which merchants have their accounts. */
export type MerchantBank = 'WEIXIN' | 'CCB' | 'HUIFU' | 'ALLINPAY'

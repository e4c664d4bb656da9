// /company/comMerchantInfo/…: the numbers under which companies collect payments.
import type { ComMerchantInfo } from '#business/merchants'
import { newMerchantNumber } from '../world/merchants'
import { recordCalls } from './records'

export const comMerchantInfo = recordCalls<ComMerchantInfo>(
  '/company/comMerchantInfo/ajax/',
  'ComMerchantInfo',
  {
    table: (world) => world.merchantNumbers,
    ofPlatform: true,
    isJson: true,
    begin: newMerchantNumber,
    // The company comes from the request, since one list holds the numbers of many companies.
    // currFlag is brought to 0 or 1: a sent 1 stays 1, and a 2 becomes 0.
    read: (params) => ({
      comId: params.number('comId'),
      currFlag: params.number('currFlag') === 1 ? 1 : 0,
    }),
    search: [
      'comId',
      'payBank',
      'comName',
      'licenseNumber',
      'legalName',
      'accountBank',
      'checkState',
      'merchantNo',
    ],
  },
)

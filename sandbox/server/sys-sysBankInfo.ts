// /sys/sysBankInfo/…: banks and their branches. All are invented.
import { type Calls, ok, page } from './call'

/**
 * Answers two paged lists, banks by name and the branches of one bank, from tables built once when
 * the module loads. Five banks, eight places and three quarters make 120 branches.
 */
const places = ['杭州', '湖州', '宁波', '绍兴', '嘉兴', '苏州', '南京', '上海']
const quarters = ['分行营业部', '西湖支行', '城东支行']

const banks = ['澜汀银行', '织云商业银行', '望溪农村商业银行', '帆影银行', '鹭鸣城市银行'].map(
  (bankName, index) => ({ bankCode: `0${index + 1}010000`.padStart(8, '0'), bankName }),
)

/**
 * Bank, place and quarter add one digit each, which keeps the codes distinct: the first bank's
 * third quarter in the second place has 0101, then 012, filled up to 010101200000.
 */
const branches = banks.flatMap((bank, index) =>
  places.flatMap((place, at) =>
    quarters.map((quarter, no) => ({
      ...bank,
      bankBranchCode: `${bank.bankCode.slice(0, 4)}${index}${at}${no}`.padEnd(12, '0'),
      bankBranchName: `${bank.bankName}${place}${quarter}`,
    })),
  ),
)

export const sysBankInfo: Calls = {
  '/sys/sysBankInfo/loadSysBankInfoList': ({ params }) =>
    ok(
      page(
        banks.filter(({ bankName }) => bankName.includes(params.text('bankName'))),
        params,
      ),
    ),

  '/sys/sysBankInfo/loadSysBankBranchInfoList': ({ params }) =>
    ok(
      page(
        branches.filter(
          ({ bankCode, bankBranchName }) =>
            bankCode === params.text('bankCode') &&
            bankBranchName.includes(params.text('bankName')),
        ),
        params,
      ),
    ),
}

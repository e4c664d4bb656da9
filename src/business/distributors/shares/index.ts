// Shares of paid bills: for distributors, for companies that take a dividend, and for the washing company itself.
export { payOut } from './payOut'
export { oneOf, shareQuery } from './query'
export type { FinDistributionShareInfo, SharedInfo } from './share'
export { shareFields } from './shareFields'
export { orderButton, shareRow, shareText } from './shareRow'

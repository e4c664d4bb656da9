// Linen that customers keep too long: as it is now, and as it was when it was counted.
export { timeoutReport } from './report'
export {
  type RptCustomerChipTimeout,
  snapshotCalls,
  snapshotFields,
  snapshotText,
} from './snapshot'

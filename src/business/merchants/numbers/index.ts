// The register of merchant numbers.
export { merchantBanks, merchantNumberFields } from './fields'

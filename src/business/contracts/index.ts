// Agreements between companies, on paper or signed electronically.
export type { ContractInfo, ContractSigner, ContractState } from './contract'

// Contracts that were signed on paper, and are written down afterwards.
export { type PaperContract, paperFields, paperList } from './paperContract'

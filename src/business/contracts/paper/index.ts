// Contracts that were signed on paper, and are written down afterwards.
export { paperFields, paperList } from './paperContract'

// The paper slip that goes along with packs.
export { packSlip, type SlipLine } from './slip'

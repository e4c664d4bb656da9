// The paper slip that goes along with packs.
export { packSlip } from './slip'

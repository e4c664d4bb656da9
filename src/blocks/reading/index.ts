// Reading linen chips: device, count and buttons, and where a reading stands.
export { ChipReader } from './chipReader'
export type { ReadingDraft, ReadingState } from './reading'

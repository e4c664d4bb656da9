// Reading linen chips: device, count and buttons, and where a reading stands.
export { ChipReader, type ChipReaderOptions } from './chipReader'
export type { ReadingDraft, ReadingState } from './reading'
export { type PartReader, ReadingPart } from './readingPart'

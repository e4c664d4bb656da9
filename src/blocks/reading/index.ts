// Reading linen chips: device, count and buttons, and where a reading stands.
export { ChipReader, type ChipReaderOptions, type Stage } from './chipReader'
export { typedCodes } from './linenCodes'
export type { ReadingDraft } from './reading'
export { type PartReader, ReadingPart } from './readingPart'

// Reading linen chips: device, count and buttons, and where a reading stands.
export { ChipReader, type ChipReaderOptions, type ReadingDraft, type Stage } from './chipReader'
export { typedCodes } from './linenCodes'
export { type PartReader, ReadingPart } from './readingPart'

// Reading linen chips: device, count and buttons, and where a reading stands.
export { ChipReader, type ChipReaderOptions, type ReadingDraft } from './chipReader'
export { typedCodes } from './linenCodes'
export { ReadingPart } from './readingPart'

// A work order that was written by hand is corrected.
import { CorrectionForm } from '#blocks'
import { initWindowReady } from '#runtime'

initWindowReady(new CorrectionForm())

import { chipDeviceType } from '#runtime'
import { A100Device } from './a100Device'
import type { ChipDevice, ChipDeviceOptions } from './chipDevice'
import { PdaDevice } from './pdaDevice'

/** The chip reader that the app is made for, if any. A screen has one, and closes its connection when it is left. */
export function initChipDevice(
  options: ChipDeviceOptions,
  type = chipDeviceType,
): ChipDevice | null {
  if (type === 'A100') return new A100Device(options)
  if (type === 'Pda' || type === 'A100N') return new PdaDevice(options)
  return null
}

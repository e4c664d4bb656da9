// Chip readers and the receipt printer.
export { A100Device } from './a100Device'
export type { ChipDevice, ChipDeviceOptions, ReaderState } from './chipDevice'
export { DesktopDevice } from './desktopDevice'
export { BluetoothTool, DesktopReader, desktopCommand } from './desktopReader'
export { type PrintLine, PrintUtil } from './escpos'
export { toGbk } from './gbk'
export { initChipDevice } from './initChipDevice'
export { listOnce } from './listOnce'
export { PdaDevice } from './pdaDevice'
export { BlePrinterTool } from './printer'
export { SerialPrinter } from './serialPrinter'
export {
  type FoundDevice,
  SerialTool,
  type SerialToolOptions,
} from './serialTool'
export { rememberedSled, rememberSled, type Sled } from './sledLink'
export type { SledPlaces } from './sledMemory'

// Finds codes in pictures.
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader'
import machine from 'zxing-wasm/reader/zxing_reader.wasm?url'

// Set before the first read, so that the library fetches its wasm from the address that the build
// gives it.
prepareZXingModule({ overrides: { locateFile: () => machine } })

export async function read(
  picture: Blob | ImageData,
): Promise<{ type: string; text: string } | undefined> {
  // No symbol leaves `code` undefined, which is then the answer.
  const [code] = await readBarcodes(picture, { maxNumberOfSymbols: 1 })
  return code && { type: code.format, text: code.text }
}

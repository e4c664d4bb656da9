// GBK, in which receipt printers take their text. Browsers only decode it, so the table is made by decoding all there is.

const UNKNOWN = 0x3f // "?"
const SECONDS = 0xfe - 0x40 + 1

let table: Map<string, number[]> | undefined

function makeTable(): Map<string, number[]> {
  const pairs: number[][] = []
  for (let first = 0x81; first <= 0xfe; first++) {
    for (let i = 0; i < SECONDS; i++) pairs.push([first, 0x40 + i])
  }
  const lines = new Uint8Array(pairs.length * 3)
  pairs.forEach((pair, i) => {
    lines.set([...pair, 0x0a], i * 3)
  })
  const characters = new TextDecoder('gbk').decode(lines).split('\n')
  // Some characters have two places: the first is the one that printers know.
  return new Map(pairs.map((pair, i) => [characters[i]!, pair] as const).reverse())
}

export function toGbk(text: string): number[] {
  const bytes: number[] = []
  for (const character of text) {
    if (character < '\x80') bytes.push(character.charCodeAt(0))
    else bytes.push(...((table ??= makeTable()).get(character) ?? [UNKNOWN]))
  }
  return bytes
}

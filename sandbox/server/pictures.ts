// Small drawings in place of the photos and portraits that people would have uploaded.
import { createHash } from 'node:crypto'

const asText = (text: string) => text.replace(/[<>&"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

const frame = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}" font-family="sans-serif">${content}</svg>`

function head(name: string): string {
  const hue = [...name].reduce((sum, letter) => sum + letter.charCodeAt(0), 0) % 360
  return frame(
    96,
    96,
    `<rect width="96" height="96" fill="hsl(${hue},45%,55%)"/>
<text x="48" y="62" font-size="40" fill="#fff" text-anchor="middle">${asText(name.charAt(0))}</text>`,
  )
}

/** The paper form that a driver fills in and photographs. */
function paper(title: string, lines: string[]): string {
  const rows = lines.map(
    (line, row) =>
      `<path d="M30 ${128 + row * 36}h300" stroke="#999"/><text x="36" y="${118 + row * 36}" font-size="18">${asText(line)}</text>`,
  )
  return frame(
    360,
    480,
    `<rect width="360" height="480" fill="#b7a98f"/><rect x="16" y="14" width="328" height="452" fill="#fdfcf7" transform="rotate(-1 180 240)"/>
<text x="180" y="66" font-size="24" text-anchor="middle">${asText(title)}</text>${rows.join('')}`,
  )
}

/** Looks like a code that one scans, and is another one for each text. */
function code(text: string): string {
  const size = 25
  const isCorner = (x: number, y: number) =>
    (x < 8 && y < 8) || (x >= size - 8 && y < 8) || (x < 8 && y >= size - 8)
  const cells = Array.from({ length: size * size }, (_, cell) => [
    cell % size,
    Math.floor(cell / size),
  ])
  const bits = createHash('sha512').update(text).digest()
  const dark = cells.filter(
    ([x = 0, y = 0], cell) => !isCorner(x, y) && (bits[cell % 64]! >> (cell % 7)) % 2 === 1,
  )
  const corner = (x: number, y: number) =>
    `M${x} ${y}h7v7h-7zM${x + 1} ${y + 1}v5h5v-5zM${x + 2} ${y + 2}h3v3h-3z`
  const path = dark.map(([x, y]) => `M${x} ${y}h1v1h-1z`).join('')
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-2 -2 29 29" width="290" height="290">
<path fill="#fff" d="M-2-2h29v29h-29z"/><path d="${path}${corner(0, 0)}${corner(18, 0)}${corner(0, 18)}"/></svg>`
}

export function drawing(kind: string, query: Record<string, string>): string {
  if (kind === 'head') return head(query.name ?? '')
  if (kind === 'code') return code(query.text ?? '')
  return paper(query.title ?? '', (query.lines ?? '').split('|').filter(Boolean))
}

// Small drawings in place of the photos and portraits that people would have uploaded.

const asText = (text: string) => text.replace(/[<>&"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

const frame = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}" font-family="sans-serif">${content}</svg>`

function head(name: string): string {
  // The colour follows from the name, so a person keeps it in each drawing. "Anna" sums to 382,
  // which gives hue 22.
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
  // Each row lies 36 below the last, its text 10 above its rule. The tenth rule is at 452, just
  // inside the sheet; an eleventh would fall off the picture.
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

export function drawing(kind: string, query: Record<string, string>): string {
  if (kind === 'head') return head(query.name ?? '')
  // Lines come in one text parted by "|". Empty ones are dropped and leave no gap: "a||b" fills
  // two rows.
  return paper(query.title ?? '', (query.lines ?? '').split('|').filter(Boolean))
}

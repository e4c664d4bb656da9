// Keys lead through the fields as in a sheet.

interface Standing {
  /** The field with the focus. */
  row: number
  column: number
  /** How many there are. */
  rows: number
  columns: number
}

type Key = Pick<KeyboardEvent, 'key' | 'shiftKey' | 'isComposing'>

/** Where a key leads from a field; nothing for one that belongs to the field itself. */
export function nextField(
  { key, shiftKey, isComposing }: Key,
  { row, column, rows, columns }: Standing,
): { row: number; column: number } | undefined {
  // It only ends the word of an input method.
  if (isComposing) return undefined
  const at = (nextRow: number, nextColumn = column) =>
    nextRow >= 0 && nextRow < rows && nextColumn >= 0 && nextColumn < columns
      ? { row: nextRow, column: nextColumn }
      : undefined
  switch (key) {
    case 'ArrowDown':
      return at(row + 1)
    case 'ArrowUp':
      return at(row - 1)
    case 'Enter':
      // A column that is filled goes over into the next one.
      if (shiftKey) return at(row - 1) ?? at(rows - 1, column - 1)
      return at(row + 1) ?? at(0, column + 1)
    case 'Tab':
      return shiftKey
        ? (at(row, column - 1) ?? at(row - 1, columns - 1))
        : (at(row, column + 1) ?? at(row + 1, 0))
  }
  return undefined
}

/** Puts a text on the clipboard and tells whether it got there. */
export async function copyText(value: unknown): Promise<boolean> {
  const text = String(value || '')
  if (!text) {
    console.warn('There is nothing to copy')
    return false
  }
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    // Not there in older web views, and refused in frames and on plain http.
    return new Promise((resolve) => fallbackCopy(text, resolve))
  }
}

export function fallbackCopy(text: string, done: (copied: boolean) => void): void {
  const area = document.createElement('textarea')
  let copied = false
  try {
    area.value = text
    area.readOnly = true
    area.style.cssText = 'position:fixed;left:-9999px;opacity:0;pointer-events:none'
    document.body.append(area)
    area.select()
    copied = document.execCommand('copy')
  } catch {
    // told by the result
  }
  area.remove()
  done(copied)
}

/** The name that a server gives a file, whichever way it wrote letters that headers can't hold. */
export function nameIn(disposition: string): string {
  const coded = /filename\*=UTF-8''([^;]+)/i.exec(disposition)
  const [, given = ''] = coded ?? /filename="?([^";]+)/i.exec(disposition) ?? []
  try {
    const name = decodeURIComponent(given)
    if (!/[\x80-\xff]/.test(name)) return name
    // A header's bytes are read one by one.
    const bytes = Uint8Array.from(name, (letter) => letter.charCodeAt(0))
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes)
  } catch {
    return given
  }
}

/** The file that a request was answered with; one without a name is called after the end of its address. */
export function fileIn(request: XMLHttpRequest): File {
  const content: Blob = request.response
  const named = nameIn(request.getResponseHeader('content-disposition') ?? '')
  const name = named || new URL(request.responseURL).pathname.split('/').pop()!
  return new File([content], name, { type: content.type })
}

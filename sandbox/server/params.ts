// What a request asks for in its address or as a form, and apart from that what it sends as JSON. Names count as they
// stand: to the service's own server "id", "id[]" and "rows[0].id" are three fields.

type Value = string | File
type Fields = [name: string, value: Value][]

function flat(value: unknown, name = ''): Fields {
  if (value === null) return []
  if (Array.isArray(value)) {
    return value.flatMap((one, index) =>
      flat(one, `${name}[${typeof one === 'object' ? index : ''}]`),
    )
  }
  if (typeof value !== 'object') return [[name, String(value)]]
  return Object.entries(value).flatMap(([key, one]) => flat(one, name ? `${name}.${key}` : key))
}

/** One call gets plain text under the name of JSON: a field without a name. */
function readJson(text: string): unknown {
  try {
    return JSON.parse(text || 'null')
  } catch {
    return text
  }
}

export class Params {
  private readonly values = new Map<string, Value[]>()

  private constructor(
    fields: Fields,
    private readonly body: Fields = [],
  ) {
    for (const [name, value] of fields) {
      this.values.set(name, [...(this.values.get(name) ?? []), value])
    }
  }

  /** `more` are fields that stand elsewhere in the request. */
  static async of(request: Request, more: Record<string, string> = {}): Promise<Params> {
    const type = request.headers.get('content-type')?.toLowerCase() ?? ''
    const form = type.includes('form') ? await request.formData() : []
    const json = type.includes('json') ? readJson(await request.text()) : null
    const fields = [
      ...Object.entries(more).filter(([, value]) => value),
      ...new URL(request.url).searchParams,
      ...(form as unknown as Fields),
    ]
    return new Params(fields, flat(json))
  }

  /** For a call that takes JSON: its fields, under the names that they would have in a form. */
  get json(): Params {
    return new Params(this.body)
  }

  /** Whether the field was sent with anything in it. */
  has(name: string): boolean {
    return this.text(name) !== ''
  }

  /** An absent field reads as an empty text. */
  text(name: string): string {
    const value = this.values.get(name)?.[0]
    return typeof value === 'string' ? value.trim() : ''
  }

  /** All that was sent, a text for each name. */
  texts(): Record<string, string> {
    return Object.fromEntries([...this.values.keys()].map((name) => [name, this.text(name)]))
  }

  /** An absent field reads as 0. */
  number(name: string): number {
    return Number(this.text(name)) || 0
  }

  /** A field that a form has several times. */
  repeated(name: string): string[] {
    return (this.values.get(name) ?? []).filter((value) => typeof value === 'string')
  }

  /** A field of a record that holds a list. */
  list(name: string): string[] {
    return this.repeated(`${name}[]`)
  }

  /** A field that holds several values joined by commas. */
  split(name: string): string[] {
    return this.text(name)
      .split(',')
      .filter((value) => value !== '')
  }

  /** Fields that a form has once for each row of a table: `rows('productId', 'getCount')`. */
  rows<Name extends string>(...names: Name[]): Record<Name, string>[] {
    const columns = names.map((name) => this.repeated(name))
    const length = Math.max(...columns.map((column) => column.length))
    return Array.from({ length }, (_, row) => {
      const fields = names.map((name, column) => [name, columns[column]?.[row]?.trim() ?? ''])
      return Object.fromEntries(fields) as Record<Name, string>
    })
  }

  file(name: string): File | undefined {
    return this.values.get(name)?.find((value) => value instanceof File)
  }
}

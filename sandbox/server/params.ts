// What a request asks for, however it was sent: in the address, as a form or as JSON.

type Value = string | File

export class Params {
  private constructor(private readonly values: Map<string, Value[]>) {}

  /** `more` are fields that stand elsewhere in the request. */
  static async of(request: Request, more: Record<string, string> = {}): Promise<Params> {
    const values = new Map<string, Value[]>()
    const add = (name: string, value: Value) => {
      // Some clients write "id[]" for a list named "id".
      const key = name.replace(/\[\]$/, '')
      values.set(key, [...(values.get(key) ?? []), value])
    }
    for (const [name, value] of Object.entries(more)) if (value) add(name, value)
    new URL(request.url).searchParams.forEach((value, name) => {
      add(name, value)
    })
    const type = request.headers.get('content-type')?.toLowerCase() ?? ''
    if (type.includes('json')) {
      const body: object | null = JSON.parse((await request.text()) || '{}')
      for (const [name, value] of Object.entries(body ?? {})) {
        for (const each of [value].flat()) {
          if (each !== null && typeof each !== 'object') add(name, String(each))
        }
      }
    } else if (type.includes('form')) {
      const form = (await request.formData()) as unknown as Iterable<[string, Value]>
      for (const [name, value] of form) add(name, value)
    }
    return new Params(values)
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

  /** A field that may come several times. */
  list(name: string): string[] {
    return (this.values.get(name) ?? []).filter((value) => typeof value === 'string')
  }

  /** A field that holds several values joined by commas. */
  split(name: string): string[] {
    return this.text(name)
      .split(',')
      .filter((value) => value !== '')
  }

  /** Fields that come once for each row of a table: `rows('productId', 'getCount')`. */
  rows<Name extends string>(...names: Name[]): Record<Name, string>[] {
    const columns = names.map((name) => this.list(name))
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

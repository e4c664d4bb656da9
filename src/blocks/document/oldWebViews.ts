// Calls that the PDF renderer makes and that web views of Chrome 80 don't have yet.

function add(prototype: object, name: string, value: unknown): void {
  // A method the web view already has is kept.
  if (!(name in prototype)) {
    Object.defineProperty(prototype, name, { value, configurable: true, writable: true })
  }
}

function at(this: ArrayLike<unknown>, index: number): unknown {
  // A missing or NaN index becomes 0; with three items, -1 leads to place 2.
  const place = Math.trunc(index) || 0
  return this[place < 0 ? this.length + place : place]
}
// The parent of Uint8Array is shared by all typed arrays, so one entry serves them all.
for (const type of [Array, String, Object.getPrototypeOf(Uint8Array)]) add(type.prototype, 'at', at)

add(
  String.prototype,
  'replaceAll',
  function (this: string, searched: string | RegExp, by: string): string {
    // Escaping makes a searched "." match only a dot.
    const every =
      typeof searched === 'string'
        ? new RegExp(searched.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&'), 'g')
        : searched
    return this.replace(every, by)
  },
)

async function bytes(this: Body): Promise<Uint8Array> {
  return new Uint8Array(await this.arrayBuffer())
}
add(Response.prototype, 'bytes', bytes)
add(Blob.prototype, 'bytes', bytes)

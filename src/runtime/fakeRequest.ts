/** For tests: stands in for `XMLHttpRequest`, and is answered by hand. */
export class FakeRequest {
  /**
   * In the order of `send`; a request that was merely opened isn't among them. Nothing here
   * empties it between tests.
   */
  static readonly sent: FakeRequest[] = []

  url = ''
  body: unknown
  headers: Record<string, string> = {}
  upload = {}
  status = 0
  statusText = ''
  responseText = ''
  onload = () => {}
  onerror = () => {}
  ontimeout = () => {}
  private renewed?: string

  open = (_method: string, url: string) => {
    this.url = url
  }
  setRequestHeader = (name: string, value: string) => {
    this.headers[name] = value
  }
  /**
   * The same for whatever header is asked.
   */
  getResponseHeader = () => this.renewed ?? null
  send = (body: unknown) => {
    this.body = body
    FakeRequest.sent.push(this)
  }

  answer(status: number, body: object | string, renewed?: string) {
    Object.assign(this, {
      status,
      responseText: typeof body === 'string' ? body : JSON.stringify(body),
      renewed,
    })
    // The handler runs before `answer` returns, and finds status and text already set.
    this.onload()
  }
}

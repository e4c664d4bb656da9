// Loads what the choices of a form lead to. While somebody goes on choosing, only the last request counts.
import { alert } from '#kit'
import type { LoadOptions } from '#runtime'

export class ContentLoader {
  state: 'loading' | 'failed' | undefined
  private turn = 0

  constructor(private readonly redraw: () => void) {}

  /** Answers nothing when it comes too late, or when there is nothing: the user has been told why then. */
  async load<T>(ask: (options: LoadOptions) => Promise<T | undefined>): Promise<T | undefined> {
    const turn = ++this.turn
    const isLate = () => turn !== this.turn
    this.show('loading')
    const answer = await ask({ tell: (message) => isLate() || alert(message) })
    if (isLate()) return undefined
    this.show(answer ? undefined : 'failed')
    return answer
  }

  private show(state: ContentLoader['state']): void {
    this.state = state
    this.redraw()
  }
}

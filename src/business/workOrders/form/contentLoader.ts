// Loads what the choices of a form lead to. While somebody goes on choosing, only the last request counts.
import { alert, stateBox, type TemplateResult } from '#kit'
import { type Answer, ajax, isOk } from '#runtime'

export class ContentLoader {
  /** Stands in the place of the content: that it is on its way, or why it isn't there. */
  notice: TemplateResult | undefined
  private turn = 0

  constructor(private readonly redraw: () => void) {}

  /** Answers nothing when it comes too late, or can't be used; the user has been told why then. */
  async load<T>(
    path: string,
    data: Record<string, unknown>,
    retry: () => void,
  ): Promise<Answer<T> | undefined> {
    this.show(stateBox('loading'))
    const { turn } = this
    const answer = await ajax<T>({ url: path, data })
    if (turn !== this.turn) return undefined
    if (answer && isOk(answer)) {
      this.show(undefined)
      return answer
    }
    this.show(stateBox('failed', answer?.message || undefined, retry))
    if (answer) await alert(answer.message ?? '')
    return undefined
  }

  /** Whatever is still on its way comes too late. */
  show(notice: TemplateResult | undefined): void {
    this.turn++
    this.notice = notice
    this.redraw()
  }
}

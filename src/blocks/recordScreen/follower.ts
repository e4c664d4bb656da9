// What the server knows of a field's value, like the departments of a customer, and what the form shows and sends by it.
//
//   when                                              what happens
//   the form stands, or the field has another value   it is asked; what was known of the former value is forgotten
//   the form is saved                                 that waits for the answer, and asks once more if there was none
//   no answer comes then, either                      the form does without
import { isOk } from '#runtime'
import type { Follows, Name, OpenForm, Values } from './field'

export class Follower<T> {
  private value: string | undefined
  private isAnswered = true
  private asking = Promise.resolve()

  constructor(
    private readonly form: OpenForm<T>,
    private readonly follows: Follows<Name<T>, unknown>,
  ) {}

  /** After each change of the form. */
  follow(): void {
    const { of, take, others } = this.follows
    const value = this.form.values[of] ?? ''
    if (value === this.value) return
    // A page that was loaded again knows the others as the user has left them.
    const isFirst = this.value === undefined
    this.value = value
    take(undefined)
    this.asking = this.ask()
    if (!isFirst) this.form.set(Object.fromEntries(others.map((each) => [each, ''])) as Values<T>)
  }

  /** Once all is known that can be. */
  async settle(): Promise<void> {
    await this.asking
    if (!this.isAnswered) await (this.asking = this.ask())
  }

  private async ask(): Promise<void> {
    const { form, value } = this
    const { ask, take, fills } = this.follows
    this.isAnswered = !value
    if (!value) return
    const answer = await ask(value)
    // Another one may have been chosen meanwhile.
    if (value !== this.value) return
    this.isAnswered = !!answer
    take(answer && isOk(answer) ? answer.data : undefined)
    const filled = Object.entries(fills?.() ?? {}).filter(([name]) => !form.values[name as Name<T>])
    form.set(Object.fromEntries(filled) as Values<T>)
  }
}

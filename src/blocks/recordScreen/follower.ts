// What the server knows of a field's value, like the departments of a customer, and what the form shows and sends by it.
//
//   when                                              what happens
//   the form stands, or the field has another value   it is asked; what was known of the former value is forgotten
//   no answer comes                                   the user is told, unless the field's maker says `isQuiet`
//   the same value is chosen again after that         it is asked once more
//   the form is saved                                 that waits; after no answer it is asked once more, and without one
//                                                     nothing is saved
import { alert } from '#kit'
import { isOk, refusal } from '#runtime'
import type { Follows, Name, OpenForm, Values } from './field'

export class Follower<T> {
  private value: string | undefined
  /** Why no answer came; nothing while it is on its way. */
  private failure: string | undefined
  private asking = Promise.resolve()

  constructor(
    private readonly form: OpenForm<T>,
    private readonly follows: Follows<Name<T>, unknown>,
  ) {}

  /** After each change of the form. `chosen` is the field that its user has just changed, be it to the same value. */
  follow(chosen?: string): void {
    const { of, take, others } = this.follows
    const value = this.form.values[of] ?? ''
    if (value === this.value) {
      if (this.failure && chosen === of) this.asking = this.ask()
      return
    }
    // A page that was loaded again knows the others as the user has left them.
    const isFirst = this.value === undefined
    this.value = value
    take(undefined)
    this.asking = this.ask()
    if (!isFirst) this.form.set(Object.fromEntries(others.map((each) => [each, ''])) as Values<T>)
  }

  /** Once all is known; otherwise it gives why not. */
  async settle(): Promise<string | undefined> {
    if (this.failure) this.asking = this.ask()
    await this.asking
    return this.failure
  }

  private async ask(): Promise<void> {
    const { form, value } = this
    const { ask, take, fills, isQuiet } = this.follows
    this.failure = undefined
    if (!value) return
    const answer = await ask(value)
    // Another one may have been chosen meanwhile.
    if (value !== this.value) return
    const isAnswered = typeof answer !== 'string'
    if (!isAnswered) this.failure = answer
    if (isAnswered && isOk(answer)) take(answer.data)
    else if (!isQuiet) alert(isAnswered ? refusal(answer) : answer)
    const filled = Object.entries(fills?.() ?? {}).filter(([name]) => !form.values[name as Name<T>])
    form.set(Object.fromEntries(filled) as Values<T>)
  }
}

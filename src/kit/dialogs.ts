// Short questions in the middle of the screen. They wait for each other, so that none covers another.
import { html, nothing, render, type TemplateResult } from 'lit-html'
import { icon } from './icon'
import { openLayer } from './layers'
import { texts } from './texts'

interface Question<T> {
  title?: string
  body: TemplateResult
  /** What back key and Escape answer. */
  otherwise: T
  buttons: { text: string; kind?: 'default' | 'warn'; answer: () => T }[]
}

/** One of the answers that a question offers. */
interface Choice<T> {
  /** Says what happens, for people who read nothing else. */
  text: string
  /** Nothing, or false, for the way out. */
  value?: T
  danger?: boolean
}

let turn: Promise<unknown> = Promise.resolve()

function inTurn<T>(question: Question<T>): Promise<T> {
  const answer = turn.then(() => new Promise<T>((resolve) => show(question, resolve)))
  turn = answer
  return answer
}

function show<T>({ title, body, otherwise, buttons }: Question<T>, resolve: (answer: T) => void) {
  const layer = document.createElement('div')
  layer.className = 'layer'
  const main = buttons.find(({ kind }) => kind !== 'default') ?? buttons[0]!
  const answer = (value: T) => {
    close()
    resolve(value)
  }
  const submit = (event: Event) => {
    event.preventDefault()
    answer(main.answer())
  }
  render(
    html`<div class="weui-mask"></div>
      <div
        class="weui-dialog ${buttons.length > 2 ? 'weui-dialog_btn-wrap' : ''}"
        role="alertdialog"
        aria-modal="true"
        aria-labelledby=${title ? 'questionTitle' : 'questionText'}
        aria-describedby="questionText"
      >
        <form novalidate @submit=${submit}>
          ${title ? html`<div class="weui-dialog__hd"><b class="weui-dialog__title" id="questionTitle">${title}</b></div>` : nothing}
          <div class="weui-dialog__bd" id="questionText">${body}</div>
          <div class="weui-dialog__ft">
            ${buttons.map(
              (button) =>
                html`<button
                  class="weui-dialog__btn weui-dialog__btn_${button.kind}"
                  type=${button === main ? 'submit' : 'button'}
                  ?data-focus=${button === main}
                  @click=${button === main ? nothing : () => answer(button.answer())}
                >${button.text}</button>`,
            )}
          </div>
        </form>
      </div>`,
    layer,
  )
  const close = openLayer(layer, () => answer(otherwise))
}

const waiting = new Map<string, Promise<void>>()

/** Shows a message until it is dismissed. A message that is already up or waiting isn't shown a second time. */
export function alert(
  message: string | string[],
  { title, ok = texts.ok }: { title?: string; ok?: string } = {},
): Promise<void> {
  const lines = Array.isArray(message) ? message : [message]
  const key = JSON.stringify([title, lines])
  let answer = waiting.get(key)
  if (!answer) {
    answer = inTurn<void>({
      title,
      body: paragraphs(lines),
      otherwise: undefined,
      buttons: [{ text: ok, answer: () => undefined }],
    }).then(() => {
      waiting.delete(key)
    })
    waiting.set(key, answer)
  }
  return answer
}

const paragraphs = (message: string | string[]) =>
  html`${[message].flat().map((text) => html`<p>${text}</p>`)}`

/** Puts a question with any number of answers. Nothing comes back from whoever leaves it by the back key. */
export function ask<T>(
  message: string | string[],
  choices: Choice<T>[],
  { title }: { title?: string } = {},
): Promise<T | undefined> {
  return inTurn<T | undefined>({
    title,
    body: paragraphs(message),
    otherwise: undefined,
    buttons: choices.map(({ text, value, danger }) => ({
      text,
      kind: !value ? 'default' : danger ? 'warn' : undefined,
      answer: () => value,
    })),
  })
}

export const confirm = (
  message: string | string[],
  options: { title?: string; ok?: string; cancel?: string; danger?: boolean } = {},
): Promise<boolean> =>
  ask(
    message,
    [
      { text: options.cancel ?? texts.cancel, value: false },
      { text: options.ok ?? texts.ok, value: true, danger: options.danger },
    ],
    options,
  ).then(Boolean)

/** Asks for a line of text; undefined when the user leaves without answering. */
export function prompt(
  message: string,
  options: { title?: string; value?: string; placeholder?: string; type?: string } = {},
): Promise<string | undefined> {
  let value = options.value ?? ''
  return inTurn<string | undefined>({
    title: options.title,
    body: html`<p>${message}</p>
      <input
        class="input"
        data-focus
        type=${options.type ?? 'text'}
        placeholder=${options.placeholder ?? ''}
        .value=${value}
        @input=${(event: Event) => {
          value = (event.target as HTMLInputElement).value
        }}
      />`,
    otherwise: undefined,
    buttons: [
      { text: texts.cancel, kind: 'default', answer: () => undefined },
      { text: texts.ok, answer: () => value },
    ],
  })
}

let closeToast = () => {}

/** Takes away a short word that would cover what has come since. */
export const endToast = (): void => closeToast()

/** A short word that goes away by itself and blocks nothing. A new one takes the place of the last. */
export function toast(message: string, kind: 'text' | 'success' | 'fail' = 'text'): void {
  closeToast()
  const element = document.createElement('div')
  element.className = 'toast'
  element.setAttribute('role', 'status')
  render(
    html`<div class="toast-${kind}">
      ${kind === 'text' ? nothing : icon(kind === 'success' ? 'circle-check' : 'circle-x', 44)}
      <p>${message}</p>
    </div>`,
    element,
  )
  document.body.append(element)
  const timer = setTimeout(() => closeToast(), Math.min(6000, 1800 + 60 * String(message).length))
  closeToast = () => {
    clearTimeout(timer)
    element.remove()
  }
}

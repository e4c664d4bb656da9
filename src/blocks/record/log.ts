// What people did about a record, or said to it, one after the other.
import { html, nothing, type TemplateResult } from '#kit'
import './log.css'

export interface LogEntry {
  createTime: string
  nickname: string
  /** What the record has become by it. */
  state?: string
  note?: string
  /** Stands below the note. */
  more?: string
}

/** The card of a record's log; without entries there is none. */
export const logCard = (
  title: string,
  entries: LogEntry[] = [],
): TemplateResult | typeof nothing =>
  entries.length
    ? html`<section class="card">
        <h3>${title}</h3>
        <ol class="log">${entries.map(logEntry)}</ol>
      </section>`
    : nothing

const logEntry = ({ createTime, nickname, state, note, more }: LogEntry) =>
  html`<li>
    <p class="muted"><span>${createTime} ${nickname}</span>${state ? html`<span>${state}</span>` : nothing}</p>
    ${note ? html`<p>${note}</p>` : nothing}${more ? html`<p class="muted">${more}</p>` : nothing}
  </li>`

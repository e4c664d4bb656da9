// The date choice. Months and days stand open side by side: any day of the year is two taps away.
import { html, nothing, type TemplateResult } from 'lit-html'
import './look/calendar.css'
import { icon } from './icon'
import { choose } from './sheet'
import { texts } from './texts'

/**
 * Limits are compared character by character, so they need leading zeros like the answer:
 * "2024-05-01", not "2024-5-1".
 */
export interface DateOptions {
  type?: 'date' | 'month' | 'datetime' | 'time'
  value?: string
  min?: string
  max?: string
  title?: string
  /** Offers to clear the value, which answers an empty text. */
  clearable?: boolean
}

const two = (number: number) => String(number).padStart(2, '0')
const upTo = (count: number, step = 1) => Array.from({ length: count }, (_, index) => index * step)

/** Day, month and time of a text as the server writes them; what is missing or wrong comes from now. */
function read(text = '') {
  const now = new Date()
  // The day is optional: "2024-03" reads as the first of March, while a bare "08:30" has no date
  // and takes today's.
  const [, year, month, day] = /(\d{4})-(\d{1,2})(?:-(\d{1,2}))?/.exec(text) ?? []
  const [, hour, minute] = /(\d{1,2}):(\d{2})/.exec(text) ?? []
  return {
    year: Number(year ?? now.getFullYear()),
    month: Number(month ?? now.getMonth() + 1),
    day: Number(day ?? (year ? 1 : now.getDate())),
    hour: Number(hour ?? now.getHours()),
    minute: Number(minute ?? now.getMinutes()),
  }
}

/**
 * All draws share the variables of this call: a tap changes them, then `redraw` has the view built
 * from them again. The caller hears nothing of this until `answer` is called with a finished text.
 */
export function pickDate({
  type = 'date',
  value,
  min = '',
  max = '',
  title,
  clearable,
}: DateOptions): Promise<string | undefined> {
  const language = document.documentElement.lang || 'zh'
  const name = (date: Date, format: Intl.DateTimeFormatOptions) =>
    date.toLocaleDateString(language, format)
  const now = read()
  // Kept apart from the variables below, so that the given day keeps its mark while year and month
  // move on.
  const chosen = read(value)
  let { year, month, day, hour, minute } = chosen
  let isTime = type === 'time'

  const monthText = (of = month) => `${year}-${two(of)}`
  // Text order equals calendar order only because months and days are padded. With a `min` of
  // "2024-05-10", the month "2024-05" is compared with "2024-05" and stays open, while the day
  // "2024-05-09" comes before the limit and is shut.
  const dayText = (of = day) => `${monthText()}-${two(of)}`
  const timeText = () => `${two(hour)}:${two(minute)}`
  /** Limits may say more or less than the text does: only what both say counts. */
  const isOutside = (text: string) =>
    text.slice(0, min.length) < min.slice(0, text.length) ||
    (!!max && text.slice(0, max.length) > max.slice(0, text.length))
  const isSame = (a: number, b: number) => (a === b ? 'true' : 'false')

  return choose<string>(title, (answer, redraw) => {
    const change = (step: () => void) => () => {
      step()
      redraw()
    }
    const chooseDay = (of: number) => () => {
      day = of
      if (type === 'date') return answer(dayText())
      isTime = true
      redraw()
    }

    const years = () => {
      // The year in view belongs to the range even when the arrows have led past the limits, so
      // the select has an option for it. Without limits, a present year of 2024 gives 1924 to
      // 2044.
      const first = Math.min(year, min ? read(min).year : now.year - 100)
      const last = Math.max(year, max ? read(max).year : now.year + 20)
      return html`<div class="cal-year">
        <button type="button" aria-label="-1" @click=${change(() => year--)}>${icon('chevron-left')}</button>
        <select
          @change=${(event: Event) =>
            change(() => {
              year = Number((event.target as HTMLSelectElement).value)
            })()}
        >
          ${upTo(last - first + 1).map(
            (index) =>
              html`<option value=${last - index} ?selected=${last - index === year} .selected=${last - index === year}>
                ${name(new Date(last - index, 0), { year: 'numeric' })}
              </option>`,
          )}
        </select>
        <button type="button" aria-label="+1" @click=${change(() => year++)}>${icon('chevron-right')}</button>
      </div>`
    }

    // Another month leaves `day` as it was, so 31 can linger in a month of 30 days. It isn't
    // answered like that: a tap on a day or on the shortcut sets it first.
    const months = html`<div class="cal-grid months">
      ${upTo(12).map((index) => {
        const of = index + 1
        return html`<button
          type="button"
          aria-pressed=${isSame(of, month)}
          ?disabled=${isOutside(monthText(of))}
          @click=${type === 'month' ? () => answer(monthText(of)) : change(() => (month = of))}
        >${name(new Date(2024, index), { month: 'short' })}</button>`
      })}
    </div>`

    const days = () => {
      // `getDay` counts from Sunday as 0, the grid from Monday as column 1: a Sunday gives (0 + 6)
      // % 7 + 1 = 7. Only the first button is placed, the others follow it.
      const first = new Date(year, month - 1, 1)
      const isShown = (of: typeof now) => of.year === year && of.month === month
      // January 1, 2024 was a Monday, so the seven days from there name the columns. Day 0 of the
      // next month is the last of this one: February 2024 gives 29 buttons.
      return html`<div class="cal-grid days">
        ${upTo(7).map((index) => html`<span>${name(new Date(2024, 0, index + 1), { weekday: 'narrow' })}</span>`)}
        ${upTo(new Date(year, month, 0).getDate()).map((index) => {
          const of = index + 1
          return html`<button
            type="button"
            style=${index ? nothing : `grid-column-start:${((first.getDay() + 6) % 7) + 1}`}
            class=${isShown(now) && now.day === of ? 'today' : ''}
            aria-pressed=${isShown(chosen) && chosen.day === of && !!value}
            ?disabled=${isOutside(dayText(of))}
            @click=${chooseDay(of)}
          >${of}</button>`
        })}
      </div>`
    }

    const time = () => {
      const text = type === 'time' ? timeText() : `${dayText()} ${timeText()}`
      const step = (by: number) =>
        change(() => {
          // Adding 1440, the minutes of a day, keeps the remainder from going negative: 00:00 less
          // one becomes 1439, which is 23:59. The date doesn't move along.
          const all = (hour * 60 + minute + by + 1440) % 1440
          hour = Math.floor(all / 60)
          minute = all % 60
        })
      const grid = (
        numbers: number[],
        now: number,
        set: (number: number) => void,
      ): TemplateResult =>
        html`<div class="cal-grid">
          ${numbers.map(
            (number) =>
              html`<button type="button" aria-pressed=${isSame(number, now)} @click=${change(() => set(number))}>
                ${two(number)}
              </button>`,
          )}
        </div>`
      // The grid of minutes goes in fives, so 08:32 presses none of them and is reached by plus
      // and minus. Limits don't shut single hours or minutes, only the OK button, because they
      // apply to the whole text.
      return html`<div class="cal-year">
          <button type="button" aria-label="-1" @click=${step(-1)}>${icon('minus')}</button>
          <output>${timeText()}</output>
          <button type="button" aria-label="+1" @click=${step(1)}>${icon('plus')}</button>
        </div>
        ${grid(upTo(24), hour, (number) => {
          hour = number
        })}
        <hr />
        ${grid(upTo(12, 5), minute, (number) => {
          minute = number
        })}
        <footer class="actions">
          ${
            type === 'datetime'
              ? html`<button type="button" class="btn" @click=${change(() => (isTime = false))}>${dayText()}</button>`
              : nothing
          }
          <button type="button" class="btn btn-primary" ?disabled=${isOutside(text)} @click=${() => answer(text)}>
            ${texts.ok}
          </button>
        </footer>`
    }

    const today =
      type === 'month'
        ? `${now.year}-${two(now.month)}`
        : `${now.year}-${two(now.month)}-${two(now.day)}`
    // With a time to follow, the shortcut fills in the present moment and turns to the clock
    // instead of answering. It reads the time anew, since minutes may have passed since the
    // calendar opened.
    const shortcuts = html`<footer class="actions">
      ${clearable ? html`<button type="button" class="btn" @click=${() => answer('')}>${texts.clear}</button>` : nothing}
      <button
        type="button"
        class="btn"
        ?disabled=${isOutside(today)}
        @click=${() => {
          if (type !== 'datetime') return answer(today)
          ;({ year, month, day, hour, minute } = read())
          isTime = true
          redraw()
        }}
      >${type === 'month' ? texts.thisMonth : texts.today}</button>
    </footer>`

    return isTime
      ? time()
      : html`${years()}${months}${type === 'month' ? nothing : days()}${shortcuts}`
  })
}

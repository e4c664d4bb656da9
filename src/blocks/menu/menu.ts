// The entries of a menu screen. Who sees one is told by the entry itself, and nowhere else.
import { html, nothing, render, type TemplateResult } from '#kit'
import { type ComType, getLoginInfo, type Role } from '#runtime'
import './menu.css'

interface Shown {
  /** Company types that see it; every type without them. */
  types?: ComType[]
  /** It is for holders of one of these roles; for everybody without them. */
  roles?: Role[]
  /** What else has to hold. */
  when?: boolean
}

export interface Entry extends Shown {
  text: string
  icon: TemplateResult
  /** The screen it opens … */
  url?: string
  /** … or what a tap does instead. */
  tap?: () => void
  /** How many things wait there; none are not shown. */
  badge?: unknown
  /** Daily work: large, and in the main colour, in the first group that has some for the user. */
  daily?: boolean
}

export interface EntryGroup extends Shown {
  title?: string
  /** Colour of the icons, so that groups are told apart at a glance. */
  tint?: 'water' | 'leaf' | 'amber' | 'plum' | 'clay' | 'slate'
  /** `grid` with its icons above the texts, `thirds` with three of these to a row, `tiles` two to a row, or a `list`. */
  layout?: 'grid' | 'thirds' | 'tiles' | 'list'
  /** Its title is there even while nothing stands below it. */
  stays?: true
  entries: Entry[]
}

/** Who looks at the menu, as the login record tells it. */
type User = { comType?: string; roles?: unknown }

/** Unlike a screen's role check, a menu takes nobody without roles for an ordinary employee. */
export const isShown = (user: User, { types, roles, when = true }: Shown): boolean =>
  when &&
  (!types || types.some((type) => type === user.comType)) &&
  (!roles ||
    String(user.roles ?? '')
      .split(',')
      .some((role) => roles.includes(role as Role)))

/** The groups with what this user sees of them; one that would be empty isn't there, unless its title stays. */
const entriesFor = (user: User, groups: EntryGroup[]): EntryGroup[] =>
  groups
    .filter((group) => isShown(user, group))
    .map((group) => ({ ...group, entries: group.entries.filter((entry) => isShown(user, entry)) }))
    .filter(({ entries, stays }) => entries.length || stays)

/** Draws a menu; called again, it changes what has changed. */
export function drawMenu(
  box: HTMLElement,
  groups: EntryGroup[],
  user: User = getLoginInfo(),
): void {
  const shown = entriesFor(user, groups)
  const first = shown.find(
    ({ layout = 'grid', entries }) => layout === 'grid' && entries.some(({ daily }) => daily),
  )
  render(
    shown.map((group) => {
      const { title, tint = 'water', layout = 'grid', entries } = group
      const large = group === first ? entries.filter(({ daily }) => daily) : []
      const rest = entries.filter((entry) => !large.includes(entry))
      return html`<section class="card menu-group tint-${large.length ? 'water' : tint}">
          ${title ? html`<h2>${title}</h2>` : nothing}
          ${large.length ? html`<div class="entry-tiles daily">${large.map((one) => tile(one))}</div>` : nothing}
          ${rest.length ? layouts[layout](rest) : nothing}
        </section>`
    }),
    box,
  )
}

const layouts = {
  grid: (entries: Entry[]) =>
    html`<div class="entry-grid">${entries.map((one) => tile(one))}</div>`,
  thirds: (entries: Entry[]) =>
    html`<div class="entry-grid thirds">${entries.map((one) => tile(one))}</div>`,
  tiles: (entries: Entry[]) =>
    html`<div class="entry-tiles">${entries.map((one) => tile(one))}</div>`,
  list: (entries: Entry[]) => html`${entries.map((one) => tile(one, 'row'))}`,
}

function tile({ text, icon, url, tap, badge }: Entry, className = ''): TemplateResult {
  const count = Number(badge) || 0
  return html`<button
    type="button"
    class=${className || nothing}
    url=${url ?? nothing}
    @click=${tap ?? nothing}
  >
    ${icon}<span>${text}</span>${count > 0 ? html`<i class="badge">${count}</i>` : nothing}
  </button>`
}

import { choose, html, repeat } from '#kit'
import { t } from '#runtime'
import { findRegions, type Region, type RegionTable, regionTable } from './regions'

let isPicking = false

/**
 * Has a province, a city and a district chosen, in one sheet. It opens where `known` lies: a region's code, or an
 * address. Nothing comes back when the user leaves.
 */
export async function pickRegion(title: string, known = ''): Promise<Region[] | undefined> {
  // Tapped again while the table is on its way: one sheet is enough.
  if (isPicking) return undefined
  isPicking = true
  try {
    const table = await regionTable()
    return await chooseIn(table, title, findRegions(table, known))
  } catch {
    // That a part didn't come is told once for all of them.
    return undefined
  } finally {
    isPicking = false
  }
}

function chooseIn(
  table: RegionTable,
  title: string,
  begun: Region[],
): Promise<Region[] | undefined> {
  let chosen = begun
  /** 0 while provinces are offered, 2 for districts. */
  let level = Math.min(begun.length, 2)
  return choose<Region[]>(title, (answer, redraw) => {
    const go = (to: number) => {
      level = to
      redraw()
    }
    const take = (region: Region) => {
      const before = chosen.slice(0, level)
      // Who looks up a region that is chosen already keeps what lies within it.
      if (chosen[level]?.value !== region.value) chosen = [...before, region]
      if (level === 2) answer(chosen)
      else go(level + 1)
    }
    const offered = level ? table.within(chosen[level - 1]!) : table.provinces
    const steps = [...chosen.slice(0, 3).map(({ text }) => text), t('common.optSelect')].slice(0, 3)
    return html`<div class="tabs">
        ${steps.map(
          (text, step) =>
            html`<button type="button" class="tab ${step === level ? 'active' : ''}" @click=${() => go(step)}>
              ${text}
            </button>`,
        )}
      </div>
      ${repeat(
        // Each list begins at its top.
        [level],
        (each) => each,
        () =>
          html`<div class="choices">
            ${offered.map(
              (region) =>
                html`<button
                  type="button"
                  class="choice"
                  aria-pressed=${region.value === chosen[level]?.value}
                  @click=${() => take(region)}
                >${region.text}</button>`,
            )}
          </div>`,
      )}`
  })
}

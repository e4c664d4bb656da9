// Choosing a position: the mark stands in the middle of the map, and what it shows is what is chosen. The map moves
// beneath it by dragging, to the places that a search finds, and to where the device is.
import './map.css'
import {
  type CityMatches,
  type MapPrompt,
  type MapSearchResult,
  type MapService,
  openWebMap,
  type Place,
  type Position,
  positionText,
  readPosition,
  type WebMap,
} from '#host'
import { html, icon, nothing, render, stateBox, type TemplateResult } from '#kit'
import { byId, comma, t, UrlParam } from '#runtime'

interface PickerMap {
  service: MapService
  zoom: number
  /** Where the map opens, as a position text; it counts as chosen. */
  gps?: string
  /** Searched once the map knows where the device is. */
  keyword?: string
  /** Looks for the device also when the map opens at a position. */
  locate?: boolean
  /** AMap's, when the page was given another than the build. */
  securityCode?: string
}

/** Shown as long as nobody knows better. */
const CAPITAL: Position = { longitude: 116.397, latitude: 39.908 }

/** Fills the screen with the map and its search; answers how to ask for the chosen position, empty when none is. */
export function pickOnMap(options: PickerMap): () => string {
  document.body.classList.add('fills')
  let picked = options.gps ?? ''
  let found: TemplateResult | typeof nothing = nothing
  const page = document.querySelector('main')!
  page.classList.add('map-screen')

  const draw = () =>
    render(
      html`<div class="map-view">
          <div class="map"></div>
          <div class="map-pin">${icon('map-pin', 44)}</div>
        </div>
        <form class="map-search" @submit=${submit}>
          <label for="keyword">${t('map.locate', '地图定位')}</label>
          <input id="keyword" class="input" type="search" .defaultValue=${options.keyword ?? ''} />
          <button class="btn btn-primary">${t('map.search', '搜索')}</button>
        </form>
        <div class="map-found" ?hidden=${found === nothing}>${found}</div>`,
      page,
    )

  let map: WebMap | undefined
  /** Whether the user's finger moved the map since the client did. */
  let touched = false
  /** Whoever has begun to choose isn't carried away to where the device is. */
  let begun = false

  const moveTo = (position: Position, zoom?: number) => {
    touched = false
    picked = positionText(position)
    map!.moveTo(position, zoom)
  }

  /** The last search: the answers of earlier ones come too late. */
  let searches = 0

  /** What is found moves the mark, unless the search only offers it. */
  async function search(words: string, pageNumber?: number, moves = true): Promise<void> {
    if (!map || !words.trim()) return
    const asked = ++searches
    const result = await map.search(words.trim(), pageNumber)
    if (asked !== searches) return
    map.clear()
    const { places = [], area } = result
    const opens = places.map((place) => map!.mark(place, () => moveTo(place.position)))
    found = drawResult(result, words, {
      tap(place) {
        moveTo(place.position)
        opens[places.indexOf(place)]?.()
      },
      turnTo: (page) => search(words, page),
      searchFor(other) {
        const field = byId<HTMLInputElement>('keyword')
        field.value = other
        search(other)
      },
    })
    const middle = map.centre()
    draw()
    document.querySelector('.map-found')!.scrollTop = 0
    if (area?.outline.length) map.outline?.(area.outline)
    const [first, ...others] = area
      ? [area.centre, ...area.outline.flat()].filter((position) => position !== undefined)
      : places.map((place) => place.position)
    touched = false
    if (first && moves) {
      picked = positionText(first)
      map.show([first, ...others])
    } else {
      // The list took room from the map, whose middle must stay where it was.
      map.moveTo(middle)
    }
  }

  function submit(event: Event): void {
    event.preventDefault()
    const field = byId<HTMLInputElement>('keyword')
    field.blur()
    begun = true
    search(field.value)
  }

  async function start(): Promise<void> {
    const given = readPosition(options.gps)
    const element = document.querySelector<HTMLElement>('.map')!
    const { service, zoom, securityCode, keyword = '' } = options
    map = await openWebMap(service, element, { centre: given ?? CAPITAL, zoom, securityCode })
    for (const event of ['pointerdown', 'wheel']) {
      element.addEventListener(
        event,
        () => {
          touched = begun = true
        },
        { capture: true, passive: true },
      )
    }
    map.onRest(() => {
      if (touched) picked = positionText(map!.centre())
    })
    if (given && !options.locate) return
    const here = await map.locate().catch(() => undefined)
    if (begun) return
    if (here) {
      moveTo(here, zoom)
      if (!(await map.addressOf(here))) return
    }
    // Nobody has asked for what is searched by itself: the mark stays where the device is.
    if (keyword && (here || service === 'amap')) await search(keyword, undefined, !here)
  }

  draw()
  const open = () =>
    start().catch(() => {
      const again = () => {
        draw()
        open()
      }
      render(stateBox('failed', t('common.msgMapError', '地图加载失败！'), again), page)
    })
  open()
  return () => picked
}

/** Lets the dialog around the screen ask for the chosen position when OK is tapped. */
export function answerPosition(picked: () => string): void {
  window.getReturnData = (dialog) => {
    window._dlg = dialog
    if (UrlParam.param('autoClose') === 'true') dialog.closeDlg()
    return picked()
  }
}

interface Actions {
  tap(place: Place): void
  turnTo(page: number): void
  searchFor(words: string): void
}

function drawResult(result: MapSearchResult, words: string, actions: Actions): TemplateResult {
  const { prompts, places, cities, suggestions, lines } = result
  return html`${prompts.map((prompt) => drawPrompt(prompt, words, actions))}
    ${places ? drawPlaces(result, actions) : nothing}
    ${
      cities
        ? html`<h3>${t('map.cities', '在中国以下城市有结果')}</h3>
            ${drawCities(cities.main, words, actions)}
            <h3>${t('map.moreCities', '更多城市')}</h3>
            ${drawCities(cities.more, words, actions)}`
        : nothing
    }
    ${
      suggestions?.length
        ? html`<h3>${t('map.suggestions', '建议词提示')}</h3>
            ${suggestions.map(
              ({ name, address }) =>
                html`<button type="button" @click=${() => actions.searchFor(name)}>${name}  ${address}</button>`,
            )}`
        : nothing
    }
    ${
      lines
        ? html`<h3>${t('map.lines', '公交提示')}</h3>
            ${lines.map(({ name, stations }) => html`<p>${name}  ${t('map.stations', '共{{stations}}站', { stations })}</p>`)}`
        : nothing
    }`
}

function drawPrompt({ kind, areas, suggestion }: MapPrompt, words: string, actions: Actions) {
  const values = { area: areas.join(comma('、')), words }
  if (kind === 1) {
    return html`<p>${t('map.searchMore', '您是否要在{{area}}搜索更多包含{{words}}的相关内容？', values)}</p>`
  }
  if (kind === 3) {
    return html`<p>${t('map.otherAreas', '有以下相关结果，您是否要找：')}${values.area}</p>`
  }
  return html`<p>${t('map.nothing', '在{{area}}没有搜索到与{{words}}相关的结果。', values)}</p>
    ${
      suggestion
        ? html`<button type="button" @click=${() => actions.searchFor(suggestion)}>
            ${t('map.meant', '您是否要找：')}${suggestion}
          </button>`
        : nothing
    }`
}

function drawPlaces(
  { places = [], count, pages = 1, page = 1 }: MapSearchResult,
  actions: Actions,
) {
  const turn = (text: string, to: number) =>
    html`<button type="button" class="btn btn-small" ?disabled=${to < 1 || to > pages || to === page} @click=${() => actions.turnTo(to)}>${text}</button>`
  return html`${places.map(
    (place, index) =>
      html`<button type="button" @click=${() => actions.tap(place)}>${index + 1}. ${place.name}</button>`,
  )}
  ${
    pages > 1
      ? html`<p>${t('map.pages', '共{{count}}条记录，分{{pages}}页,当前第{{page}}页', { count, pages, page })}</p>
          <nav>
            ${turn(t('map.firstPage', '第一页'), 1)}
            ${turn(t('map.previousPage', '上一页'), page - 1)}
            ${turn(t('map.nextPage', '下一页'), page + 1)}
          </nav>`
      : nothing
  }`
}

const drawCities = (cities: CityMatches[], words: string, actions: Actions): TemplateResult[] =>
  cities.map(
    ({ name, count, parts }) =>
      html`<button type="button" @click=${() => actions.searchFor(`${name} ${words}`)}>${name}(${count})</button>
        ${drawCities(parts, words, actions)}`,
  )

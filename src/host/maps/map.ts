// What a map can do: a web map, or the installed app's.
import type { Position } from '../position'

export interface Place {
  name: string
  address: string
  position: Position
}

/** A city with matches, and its districts. */
export interface CityMatches {
  name: string
  count: number
  parts: CityMatches[]
}

/** What a search found: one of these kinds, and what the service says about it. */
export interface MapSearchResult {
  prompts: MapPrompt[]
  places?: Place[]
  /** Of the places, over all pages; pages count from 1. */
  count?: number
  pages?: number
  page?: number
  cities?: { main: CityMatches[]; more: CityMatches[] }
  area?: { outline: Position[][]; centre?: Position }
  suggestions?: { name: string; address: string }[]
  lines?: { name: string; stations: string }[]
}

export interface MapPrompt {
  /** 1: there is more elsewhere; 2: nothing here; 3: other areas match. */
  kind: number
  areas: string[]
  /** What the service thinks was meant. */
  suggestion: string
}

export interface WebMap {
  centre(): Position
  moveTo(centre: Position, zoom?: number): void
  /** Called whenever the map comes to rest, whoever moved it. */
  onRest(handler: () => void): void
  /** Where the device is, as this map counts positions. */
  locate(): Promise<Position>
  /** Empty when there is no address. */
  addressOf(position: Position): Promise<string>
  /** Adds a mark; a place tells its name and address when tapped. Answers how to open that. */
  mark(place: Position | Place, onTap?: () => void): () => void
  /** For areas, which not every service finds. */
  outline?(lines: Position[][]): void
  /** Takes all marks and outlines away. */
  clear(): void
  /** Moves to the first position, and as near as leaves the others in view. */
  show(positions: [Position, ...Position[]]): void
  search(words: string, page?: number): Promise<MapSearchResult>
}

export interface WebMapOptions {
  centre: Position
  zoom: number
  /** AMap's, when the page was given another than the build. */
  securityCode?: string
}

/** The installed app's map. */
interface AppMap {
  mark(position: Position): void
  moveTo(centre: Position, zoom: number): void
}

export interface AppMaps {
  /** Shows a map in the place of an element. */
  create(place: HTMLElement): AppMap
  /** The address of a position as devices measure it, and the same position as the app's map counts it. */
  addressOf(position: Position): Promise<{ address: string; position: Position }>
}

// The entries of a menu screen in their groups, each telling who sees it.
export { drawMenu, type Entry, type EntryGroup, isShown } from './menu'

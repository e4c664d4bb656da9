/*
 * Opens olderHome's screen for 'tiles', with its second argument set.
 */
import { olderHome, openHome } from '#blocks'

openHome(olderHome('tiles', true))

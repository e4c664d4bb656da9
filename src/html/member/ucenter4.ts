/*
 * Opens the home screen that olderHome makes for 'grid'.
 */
import { olderHome, openHome } from '#blocks'

openHome(olderHome('grid'))

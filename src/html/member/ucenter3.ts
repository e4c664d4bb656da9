/*
 * Opens the home screen that olderHome makes for 'list'.
 */
import { olderHome, openHome } from '#business/home'

openHome(olderHome('list'))

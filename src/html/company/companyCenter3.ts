/*
 * Opens the home screen with what `olderCentre()` returns.
 */
import { olderCentre, openHome } from '#business/home'

openHome(olderCentre())

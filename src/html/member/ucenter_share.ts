/*
 * Opens the home screen that shareHome describes, as the page loads.
 */
import { openHome, shareHome } from '#business/home'

openHome(shareHome)

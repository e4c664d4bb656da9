/*
 * Opens the home screen that washingHome describes, as the page loads.
 */
import { openHome, washingHome } from '#business/home'

openHome(washingHome)

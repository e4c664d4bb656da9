/*
 * Opens the home screen that customerHome describes, as the page loads.
 */
import { customerHome, openHome } from '#business/home'

openHome(customerHome)

/*
 * Opens the home screen with `centre`, handed over without being called.
 */
import { centre, openHome } from '#business/home'

openHome(centre)

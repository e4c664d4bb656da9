import { customerHome, openHome } from '#blocks'

openHome(customerHome)

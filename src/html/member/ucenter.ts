import { openHome, washingHome } from '#blocks'

openHome(washingHome)

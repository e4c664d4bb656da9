import { openHome, shareHome } from '#blocks'

openHome(shareHome)

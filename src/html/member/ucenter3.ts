import { olderHome, openHome } from '#blocks'

openHome(olderHome('list'))

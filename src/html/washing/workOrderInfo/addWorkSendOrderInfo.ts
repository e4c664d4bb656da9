import { openSending } from '#blocks'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => openSending() })

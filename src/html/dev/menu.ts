// A home menu: entries that stand there from the start, and the bar that the server names.
import { initWindowReady, renderLoginInfo } from '#runtime'

initWindowReady({ plusReady: () => renderLoginInfo() })

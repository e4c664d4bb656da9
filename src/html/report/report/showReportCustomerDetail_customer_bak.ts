// The older address, which names the statement.
import { singleStatement } from '#business/statements/view'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: singleStatement })

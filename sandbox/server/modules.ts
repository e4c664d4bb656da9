// The modules that the server is put together from. A file is named after the addresses it answers.
import { account } from './account'
import type { Calls } from './call'
import { staffInfo } from './company-staffInfo'
import { navInfo } from './navInfo'
import { sys } from './sys'

export const modules: Calls[] = [account, navInfo, staffInfo, sys]

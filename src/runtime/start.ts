// How a screen starts: shared tap handling, texts, then the screen's own entry.
import { appRuntime } from '#host'
import { render, stateBox } from '#kit'
import { watchReturn } from './changes'
import { unmark } from './checks'
import { tellUndone } from './endLogin'
import { watchKeyboard } from './keyboard'
import { addCompanyToLinks, watchLinks } from './links'
import { watchParts } from './missingParts'
import { isInDialog } from './pageHistory'
import { isAdministrator, isHighestAdministrator } from './rights'
import { initI18n, t } from './texts'
import { restoreFields, watchFields } from './typedFields'
import { watchNumbers } from './typedNumber'
import { letGo } from './unsaved'
import { wait } from './wait'
import { leave, watchWayBack } from './wayBack'
import { loadInPlace } from './windows'

/** What the runtime reads of a screen. */
export interface Screen {
  /** The screen's entry, run once when texts and shared handling are there. */
  plusReady(): void | Promise<void>
  /** The company that the screen's `href-item` links concern. */
  comId?: string | number
  /** For a screen that doesn't follow the user's choice of language. */
  language?: string
  /**
   * It shows or changes what is the platform's own: whoever doesn't run the platform is led to the start screen.
   * `highest`: so is who runs it without the highest level.
   */
  forAdministrators?: true | 'highest'
}

const TEXTS_AT_MOST = 3000

function onTap(event: MouseEvent): void {
  const target = event.target as Element
  if (target.closest('.title-back')) return leave()
  const company = target.closest('.choose-washinCompany')
  if (company) import('./washingCompany').then((choice) => choice.chooseWashingCompany(company))
}

/** Every screen's first call. */
export async function initWindowReady(screen: Screen): Promise<void> {
  const { forAdministrators } = screen
  const isLetIn = forAdministrators === 'highest' ? isHighestAdministrator : isAdministrator
  if (forAdministrators && !isLetIn()) return loadInPlace('/html/index.html', true)
  // A picker has the bar of its dialog above it.
  if (isInDialog()) document.body.classList.add('in-dialog')
  else if (appRuntime()?.windows.current().titled) document.body.classList.add('titled')
  watchParts()
  watchWayBack()
  document.addEventListener('click', onTap)
  watchKeyboard()
  watchNumbers()
  watchLinks()
  for (const type of ['input', 'change', 'reset']) {
    document.addEventListener(type, ({ target }) => {
      unmark(target instanceof HTMLFormElement ? target.elements : [target as Element])
    })
  }
  watchFields()
  watchReturn()
  await plusReadyAndI18n(screen)
}

/** Texts first, then the screen's entry; a screen doesn't wait for ever for a language that can't be reached. */
async function plusReadyAndI18n(screen: Screen): Promise<void> {
  await Promise.race([initI18n(screen.language), wait(TEXTS_AT_MOST)])
  performance.mark('plusReady')
  try {
    const entry = screen.plusReady()
    if (screen.comId) addCompanyToLinks(screen.comId)
    if (document.querySelector('.bottom-bar')) {
      document.body.classList.add('with-menu')
      // One screen in ten has it.
      import('./menus').then(({ loadButtomMenus }) => loadButtomMenus())
    }
    await entry
    restoreFields()
    tellUndone()
  } catch (error) {
    tellFailedStart()
    throw error
  }
  performance.mark('usable')
}

/** Half a screen would be taken for a whole one. */
function tellFailedStart(): void {
  letGo()
  const main = document.createElement('main')
  render(
    stateBox('failed', t('common.msgStartFailed', '页面没有打开，请重试'), () => location.reload()),
    main,
  )
  for (const actions of document.querySelectorAll('.bar-actions')) actions.remove()
  // What lies over the page, a message perhaps, stays until it is read.
  for (const part of [...document.body.children]) {
    if (!part.matches('.title-bar, .layer, .picker-dialog, script')) part.remove()
  }
  document.body.append(main)
}

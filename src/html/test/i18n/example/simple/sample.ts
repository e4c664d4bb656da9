// Tries translations: texts, attributes, values within a text, and the change of language.
import { sanitise } from '#kit'
import { byId, getLoginInfo, initI18n, initWindowReady, t } from '#runtime'

/**
 * The choice survives a reload through `localStorage`; without one it is English.
 */
const language = localStorage.getItem('lng') || 'en'

initWindowReady({ language, plusReady })

function plusReady(): void {
  const choice = byId<HTMLSelectElement>('language')
  choice.value = language
  choice.onchange = async () => {
    localStorage.setItem('lng', choice.value)
    // Awaited, because the text drawn next has to come from the new language.
    await initI18n(choice.value)
    showUnread()
  }
  showUnread()
}

async function showUnread(): Promise<void> {
  const name = getLoginInfo().nickname || 'Li'
  const text = t('userMessagesUnread', { name, count: 3 })
  // The text is set as markup and contains a nickname, so it goes through `sanitise` first.
  byId('unread').innerHTML = await sanitise(text)
}

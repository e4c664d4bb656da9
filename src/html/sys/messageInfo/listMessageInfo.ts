// What the server has to tell the user: notices to read, and records that wait for something.
import { ListScreen } from '#blocks/list'
import { recordRow } from '#blocks/record'
import { type MessageInfo, messageScreen } from '#business/platform'
import { addToTitleBar, html, icon, openSheet } from '#kit'
import {
  changeCompany,
  getLoginInfo,
  initWindowReady,
  isZero,
  openWindow,
  plainText,
  save,
  t,
  tellNewsElsewhere,
} from '#runtime'
import './listMessageInfo.css'

const text = (key: string) => t(`listMessageInfo.${key}`)
const isUnread = ({ messageState }: MessageInfo) => isZero(messageState)

initWindowReady({
  plusReady() {
    const company = document.createElement('span')
    const showCompany = () => {
      company.textContent = getLoginInfo().comName ?? ''
    }
    showCompany()
    // In another window the user can have gone over to another one, whose messages these are then.
    window.addEventListener('reloadList', showCompany)
    addToTitleBar(
      html`<button type="button" class="bar-name" id="btnCompany" @click=${changeCompany}>
        ${company}${icon('chevron-down', 18)}
      </button>`,
    )
    const list = new ListScreen<MessageInfo>({
      url: '/sys/messageInfo/ajax/loadMessageInfoList',
      key: ({ refId }) => refId,
      pageSize: 15,
      row: (message) =>
        html`<button type="button" class="message" @click=${() => open(message)}>
          <b class=${isUnread(message) ? 'unread' : ''}>
            ${isUnread(message) ? html`<i role="img" aria-label=${text('txtMessageState0')}></i>` : ''}
            ${plainText(message.content)}
          </b>
          <p>${message.createTime}</p>
        </button>`,
      deletion: {
        url: '/sys/messageInfo/ajax/updateState',
        data: ({ refId }) => ({ refId }),
      },
    })

    function open(message: MessageInfo) {
      const screen = messageScreen(message)
      if (!screen) return showNotice(message)
      // Its record's screen has the server mark it as read.
      tellNewsElsewhere()
      openWindow(screen)
    }

    async function showNotice(message: MessageInfo) {
      const { refId, createTime, content } = message
      const state = text(isUnread(message) ? 'txtMessageState0' : 'txtMessageState1')
      openSheet(
        html`${recordRow(text('lblTime'), createTime)}${recordRow(text('lblMessageState'), state)}
          <p class="message-text">${plainText(content)}</p>`,
        { title: text('dlgTitle') },
      )
      if (!isUnread(message)) return
      const url = '/sys/messageInfo/ajax/updateMessageStaffState'
      const data = { refId, messageState: 1 }
      const isRead = await save({ url, type: 'get', data, button: [] })
      if (isRead) list.refresh()
    }
  },
})

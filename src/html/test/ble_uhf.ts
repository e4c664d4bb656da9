// Tries the desktop reader by hand: it reads when it is told to, and each chip shows once.
import { DesktopReader, desktopCommand } from '#devices'
import { alert } from '#kit'
import { initWindowReady } from '#runtime'
import { openSerialTest } from './serialTest'

initWindowReady({ plusReady })

function plusReady(): void {
  let codes: string[] = []
  openSerialTest({
    tool: new DesktopReader({ startCommand: undefined, holdsUp: false, tell: alert }),
    command: desktopCommand.start,
    commands: [{ text: '停目', data: desktopCommand.stop }],
    receive: (code) => codes.push(code),
    clear: () => {
      codes = []
    },
    bytes: () => '',
    text: () => codes.join('\n'),
  })
}

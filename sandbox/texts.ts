// The sandbox speaks the reader's language, as the client does.
const chinese = navigator.language.startsWith('zh')

export const say = (english: string, inChinese: string): string => (chinese ? inChinese : english)

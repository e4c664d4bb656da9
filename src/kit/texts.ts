/** The kit's own few words. The runtime replaces them once translations are loaded. */
export const texts = {
  ok: '确定',
  cancel: '取消',
  close: '关闭',
  progress: '正在处理数据...',
  search: '搜索',
  empty: '暂无数据',
  loading: '正在加载...',
  failed: '加载失败',
  retry: '重试',
  today: '今天',
  thisMonth: '本月',
  clear: '清除',
}

export function setKitTexts(own: Partial<typeof texts>): void {
  Object.assign(texts, own)
}

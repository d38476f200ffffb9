export const messages: Record<string, string> = {
  '-T8gXn': '儲存失敗',
  'Bm4NQa': '剛剛',
  'CK5gZE': '{hours} 小時前',
  'aRsUtv': '{days} 天前',
  'mOnAgo': '{months} 個月前',
  'sPci0S': '{minutes} 分鐘前',
};

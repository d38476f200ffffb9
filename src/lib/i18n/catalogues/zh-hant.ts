export const messages: Record<string, string> = {
  '-T8gXn': '儲存失敗',
  'Bm4NQa': '剛剛',
  'CK5gZE': '{hours} 小時前',
  'SmBcVU': '返回',
  'Upvl6b': '請輸入手機號碼',
  'Yfq9Ax': '請檢查網路後重試',
  'aRsUtv': '{days} 天前',
  'jKkiBC': '重試',
  'krgPxd': '目前僅支援中國大陸手機號碼',
  'mOnAgo': '{months} 個月前',
  'sPci0S': '{minutes} 分鐘前',
};

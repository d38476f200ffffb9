export const messages: Record<string, string> = {
  '-T8gXn': '保存失败',
  'Bm4NQa': '刚刚',
  'CK5gZE': '{hours}小时前',
  'aRsUtv': '{days}天前',
  'mOnAgo': '{months}个月前',
  'sPci0S': '{minutes}分钟前',
};

export const messages: Record<string, string> = {
  '-T8gXn': '保存失败',
  'Bm4NQa': '刚刚',
  'CK5gZE': '{hours}小时前',
  'SmBcVU': '返回',
  'Upvl6b': '请输入手机号',
  'Yfq9Ax': '请检查网络后重试',
  'aRsUtv': '{days}天前',
  'jKkiBC': '重试',
  'krgPxd': '目前只支持中国大陆手机号',
  'mOnAgo': '{months}个月前',
  'sPci0S': '{minutes}分钟前',
};

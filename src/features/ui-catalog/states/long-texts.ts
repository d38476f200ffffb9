/** Longer than anything a screen has room for. */
export const LONG_ENGLISH =
  'Save this design to every collection that I share with my friends and family';
export const LONG_CHINESE =
  '把这个设计保存到我和朋友共享的每一个合集里，并且提醒所有关注我的人来看';

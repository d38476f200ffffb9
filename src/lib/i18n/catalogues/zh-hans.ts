export const messages: Record<string, string> = {
  '-T8gXn': '保存失败',
};

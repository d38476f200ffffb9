export const messages: Record<string, string> = {
  '-T8gXn': '儲存失敗',
};

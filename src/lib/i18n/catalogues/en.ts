export const messages: Record<string, string> = {
  '-T8gXn': 'Save failed',
};

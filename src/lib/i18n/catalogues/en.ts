export const messages: Record<string, string> = {
  '-T8gXn': 'Save failed',
  'Bm4NQa': 'Just now',
  'CK5gZE': '{hours} hours ago',
  'aRsUtv': '{days} days ago',
  'mOnAgo': '{months} months ago',
  'sPci0S': '{minutes} minutes ago',
};

export const messages: Record<string, string> = {
  '-T8gXn': 'Save failed',
  'Bm4NQa': 'Just now',
  'CK5gZE': '{hours} hours ago',
  'SmBcVU': 'Back',
  'Upvl6b': 'Enter your phone number',
  'Yfq9Ax': 'Check your connection and try again',
  'aRsUtv': '{days} days ago',
  'jKkiBC': 'Retry',
  'krgPxd': 'Only mainland China numbers are supported for now',
  'mOnAgo': '{months} months ago',
  'sPci0S': '{minutes} minutes ago',
};

/** The labels that the form offers, as they are stored and as the app calls them. */
export const ADDRESS_LABELS = [
  { label: '家', text: '9WdPlo' /* Home */ },
  { label: '公司', text: '_zFD3_' /* Work */ },
  { label: '学校', text: 'iQFNpt' /* School */ },
];

/** What Android keeps encrypted, here in memory. Like there, it outlives the app's modules. */
const entries = new Map();
/** The value of an entry whose key the system has lost. */
const UNREADABLE = 'under a lost key';

function getItem(key) {
  const value = entries.get(key) ?? null;
  if (value === UNREADABLE) throw new Error('Could not decrypt the value');
  return value;
}
const setItem = (key, value) => void entries.set(key, value);

module.exports = {
  entries,
  UNREADABLE,
  getItem,
  setItem,
  getItemAsync: async (key) => getItem(key),
  setItemAsync: async (key, value) => setItem(key, value),
};

/** Will show what can be made; until then `beginCreation` says that it is on its way. */
export function CreationChooserHost() {
  return null;
}

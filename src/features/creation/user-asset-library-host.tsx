/** Will show the library of a user's own pictures; nothing opens it yet. */
export function UserAssetLibraryHost() {
  return null;
}

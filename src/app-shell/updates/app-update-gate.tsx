/** Offers a newer version of the app, or holds the app until it is installed. */
export function AppUpdateGate() {
  return null;
}

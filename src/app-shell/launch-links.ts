/** Decides which path opens when the system hands one to the app. */
export function redirectSystemPath({ path }: { path: string; initial: boolean }): string | null {
  return path;
}

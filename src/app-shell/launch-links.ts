/** Opens the page that WeChat passed along when it started the app. */
export function useWeChatLaunchHandler(): void {}

/** Opens an app link that was copied before the app came up. */
export function useClipboardDeferredLink(): void {}

/** Decides which path opens when the system hands one to the app. */
export function redirectSystemPath({ path }: { path: string; initial: boolean }): string | null {
  return path;
}

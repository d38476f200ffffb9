/** Will show a banner when a generation completes; there are no generations yet. */
export function GenerationCompletionNotificationHost() {
  return null;
}

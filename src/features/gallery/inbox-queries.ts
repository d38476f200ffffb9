/** Will count the unread messages of whoever is signed in; there is no inbox yet. */
export function useInboxUnreadCount(): { data: number | undefined } {
  return { data: undefined };
}

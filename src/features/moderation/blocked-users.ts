/** Will keep the list of blocked people in step with the server. */
export function useBlockedUsersSync(): void {}

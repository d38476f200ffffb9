/** Asks the update server once for newer screens and logic. Never rejects. */
export async function runOtaCheck(): Promise<void> {}

/** Applies a waiting update when the user comes back after a long time. */
export function useOtaResumeReload(): void {}

/** Will send reports that were written without a network. */
export function useDrainPendingReports(): void {}

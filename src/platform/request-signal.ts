/** Follows the caller's signal, and also ends a call after a time; null or 0 sets no limit. */
export function createRequestSignal(
  callerSignal: AbortSignal | null | undefined,
  timeoutMs: number | null | undefined,
): AbortSignal {
  const signals = callerSignal ? [callerSignal] : [];
  if (timeoutMs && timeoutMs > 0) signals.push(AbortSignal.timeout(timeoutMs));
  return AbortSignal.any(signals);
}

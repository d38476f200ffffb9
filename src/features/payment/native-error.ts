const KEYS = 'sign|noncestr|nonce|prepayid|partnerid|timestamp';
/** A text in quotes, which may be escaped and may be cut off; or all up to the next separator. */
const VALUE = [
  String.raw`\\(["'])[^]*?(?:\\\2|$)`,
  String.raw`"(?:\\[^]|[^"\\])*(?:"|\\?$)`,
  String.raw`'(?:\\[^]|[^'\\])*(?:'|\\?$)`,
  String.raw`[^\s,;}]+`,
].join('|');
const SECRETS = new RegExp(String.raw`((?:${KEYS})(?:\\?["'])?\s*[:=]\s*)(?:${VALUE})`, 'gi');

export const inOneLine = (text: string, length: number): string =>
  text.replace(/\s+/g, ' ').trim().slice(0, length);

/** SDKs quote the request in their errors, and with it what signs a payment. */
export const redact = (text: string): string => text.replace(SECRETS, '$1[redacted]');

export type NativeErrorDescription = { name?: string; message: string; code?: string };

/** An error of an SDK, fit for the log and for a message. */
export function describeNativeError(failure: unknown): NativeErrorDescription {
  const isObject = typeof failure === 'object' && failure !== null;
  const { name, message, code } = (isObject ? failure : {}) as Record<string, unknown>;
  return {
    ...(typeof name === 'string' && { name }),
    message: redact(inOneLine(typeof message === 'string' ? message : String(failure), 160)),
    ...(typeof code === 'string' && { code }),
  };
}

import type { PushNotification } from '@/platform/push';

type Fields = Record<string, unknown>;

const asFields = (value: unknown): Fields | null =>
  typeof value === 'object' && value !== null ? (value as Fields) : null;

/** The phone makers' channels carry our own fields as a text of JSON. */
function parseFields(text: unknown): Fields | null {
  try {
    return typeof text === 'string' ? asFields(JSON.parse(text)) : null;
  } catch {
    return null;
  }
}

/** Our own fields of a tapped notification, which each channel delivers in another place. */
export function extractNotificationData(payload: PushNotification | null | undefined) {
  const sources = [
    parseFields(payload?.extra ?? payload?.extParameters),
    asFields(payload?.extras ?? payload?.userInfo),
    payload,
  ];
  const pickString = (name: string): string | null => {
    const values = sources.map((source) => source?.[name]);
    return (
      values.find((value): value is string => typeof value === 'string' && value !== '') ?? null
    );
  };
  return { inboxMessageId: pickString('inboxMessageId'), url: pickString('url') };
}

export const AI_DISCLOSURE_STATUSES = ['confirmed', 'declared', 'suspected', 'none'] as const;
type AiDisclosureStatus = (typeof AI_DISCLOSURE_STATUSES)[number];

const asStatus = (value: unknown) => AI_DISCLOSURE_STATUSES.find((status) => status === value);
const fieldOf = (record: unknown, name: string): unknown =>
  typeof record === 'object' && record !== null
    ? (record as Record<string, unknown>)[name]
    : undefined;

/** What is known of the part that AI had in a picture: by the status itself, or by its record. */
export function resolveAiDisclosureStatus(source: unknown): AiDisclosureStatus {
  const disclosure = fieldOf(source, 'aiDisclosure');
  return (
    asStatus(source) ??
    asStatus(disclosure) ??
    asStatus(fieldOf(disclosure, 'status')) ??
    (fieldOf(source, 'isAiGenerated') === true ? 'confirmed' : 'none')
  );
}

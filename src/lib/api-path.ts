/**
 * Builds a path from a template and inserted ids: apiPath`/orders/${id}`. Ids come from links, QR
 * codes and notifications; encoded, none of them can lead to another path.
 *
 * React Compiler cannot read such a template inside a hook. There, call a function from outside:
 * const orderPath = (id: string) => apiPath`/orders/${id}`.
 */
export function apiPath(texts: TemplateStringsArray, ...values: (string | number)[]): string {
  return texts.reduce((path, text, index) => path + encodeSegment(values[index - 1]) + text);
}

function encodeSegment(value: string | number | undefined): string {
  const segment = String(value ?? '');
  // Encoding leaves dots alone, and an empty segment disappears.
  if (segment === '' || segment === '.' || segment === '..') {
    throw new Error(`"${segment}" cannot stand in a path`);
  }
  return encodeURIComponent(segment);
}

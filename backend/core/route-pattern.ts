/**
 * A route is written as "PATCH /palettes/moss": a method, and a path below /api or on the host.
 * ":id" stands for any segment, "*" at the end for any rest, and query fields must be equal.
 */
export function matchesRoute(route: string, method: string, url: string): boolean {
  const [wantedMethod, wanted = ''] = route.split(' ');
  if (wantedMethod !== method) return false;
  const { pathname, searchParams } = new URL(url, 'http://host');
  const [wantedPath = '', wantedQuery] = wanted.split('?');
  const segments = pathname.replace(/^\/api(?=\/)/, '').split('/');
  const wantedSegments = wantedPath.replace(/^\/api(?=\/)/, '').split('/');
  const open = wantedSegments.at(-1) === '*';
  if (open) wantedSegments.pop();
  return (
    (open ? segments.length > wantedSegments.length : segments.length === wantedSegments.length) &&
    wantedSegments.every((part, index) => part.startsWith(':') || part === segments[index]) &&
    [...new URLSearchParams(wantedQuery)].every(([name, value]) => searchParams.get(name) === value)
  );
}

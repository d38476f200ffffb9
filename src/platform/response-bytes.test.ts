/*
 * Builds answers with and without a `Content-Length` header and checks which ones `readBytes`
 * hands over and which it rejects.
 */
import { readBytes } from './response-bytes';

const answer = (body: string, length?: string) =>
  new Response(Buffer.from(body), { headers: length ? { 'Content-Length': length } : {} });

test.each([
  ['whole', answer('moss', '4'), 'moss'],
  ['of a length that nobody tells', answer('moss'), 'moss'],
])('an answer that is %s is read', async (_case, response, text) => {
  expect(Buffer.from(await readBytes(response)).toString()).toBe(text);
});

test('what arrived before the connection broke is no answer', async () => {
  // Two of the four announced bytes came, so the comparison of lengths throws.
  await expect(readBytes(answer('mo', '4'))).rejects.toThrow('broke off');
  const ended = new AbortController();
  ended.abort();
  // No length is told here, so only the aborted signal gives the part away.
  await expect(readBytes(answer('mo'), ended.signal)).rejects.toThrow('aborted');
});

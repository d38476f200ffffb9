import { z } from 'zod';

import { listOf } from '@/data/schema-parts';

import type { SlotValues } from '../schema';

/** Pages with a newer version are used all the same, after a notice. */
export const SUPPORTED_PROTOCOL_VERSION = 1;

/** For a slot of which the page has not told how much fits. */
export const USUAL_LENGTH = 50;

const slotSchema = z.object({
  key: z.string(),
  label: z.string().catch(''),
  value: z.string().catch(''),
  maxLen: z.number().catch(USUAL_LENGTH),
  required: z.boolean().catch(false),
});
/** A text place as the page of a template describes it. */
export type CanvasSlot = z.infer<typeof slotSchema>;
export const slotsSchema = listOf(slotSchema).catch([]);
export type ImageSize = { width: number; height: number };

type Outbound =
  | { type: 'setSlots'; values: SlotValues }
  | { type: 'setEditMode'; on: boolean }
  | { type: 'export'; requestId: string; targetSize: number };

type Inbound =
  | { type: 'ready'; protocolVersion?: number; slots: unknown }
  | { type: 'hydrated'; hydrationId: string }
  | { type: 'slotTapped'; key: string; value: string }
  | ({ type: 'exported'; requestId: string; base64: string } & ImageSize)
  | ({ type: 'exportedBegin'; requestId: string; total: number } & ImageSize)
  | { type: 'exportedChunk'; requestId: string; index: number; data: string }
  | { type: 'exportedEnd'; requestId: string }
  | { type: 'error'; requestId?: string; code: string; message: string };

export type MemeCanvasMessage = Outbound | Inbound;

const INBOUND_TYPES = new Set<unknown>([
  'ready',
  'hydrated',
  'slotTapped',
  'exported',
  'exportedBegin',
  'exportedChunk',
  'exportedEnd',
  'error',
] satisfies Inbound['type'][]);

/** A message as a text literal that can stand in any script. */
function literalOf(message: MemeCanvasMessage): string {
  // Older engines end a line at these two, even inside a text.
  return JSON.stringify(JSON.stringify(message))
    .replaceAll('\u2028', '\\u2028')
    .replaceAll('\u2029', '\\u2029');
}

/** The script that hands a message to the page. */
export const buildDispatchScript = (message: Outbound): string =>
  `window.dispatchEvent(new MessageEvent('message', { data: ${literalOf(message)} })); true;`;

/** Fills the page with texts, and lets it answer once they have been drawn. */
export function buildHydrationScript(values: SlotValues, hydrationId: string): string {
  const answer = literalOf({ type: 'hydrated', hydrationId });
  return [
    buildDispatchScript({ type: 'setSlots', values }),
    buildDispatchScript({ type: 'setEditMode', on: true }),
    `requestAnimationFrame(() => requestAnimationFrame(() =>
      window.ReactNativeWebView && window.ReactNativeWebView.postMessage(${answer}))); true;`,
  ].join('\n');
}

/** Null for whatever is not meant for us. */
export function parseInboundMessage(text: string): Inbound | null {
  let message: unknown;
  try {
    message = JSON.parse(text);
  } catch {
    return null;
  }
  if (typeof message !== 'object' || message === null || !('type' in message)) return null;
  if (!INBOUND_TYPES.has(message.type)) return null;
  const hasId = 'hydrationId' in message && typeof message.hydrationId === 'string';
  return message.type === 'hydrated' && !hasId ? null : (message as Inbound);
}

const MOST_CHUNKS = 256;

/** Puts together a picture that arrives in pieces. */
export class ExportAssembler {
  private readonly chunks: (string | null)[];

  constructor(
    readonly requestId: string,
    total: number,
    readonly size: ImageSize,
  ) {
    const isUsable = Number.isInteger(total) && total >= 1 && total <= MOST_CHUNKS;
    this.chunks = Array<null>(isUsable ? total : 0).fill(null);
  }

  addChunk(index: number, piece: string): void {
    const isKnown = Number.isInteger(index) && index >= 0 && index < this.chunks.length;
    if (isKnown && typeof piece === 'string') this.chunks[index] = piece;
  }

  /** The whole text; null while a piece is missing. An empty piece counts. */
  finish(): string | null {
    const isComplete = this.chunks.length > 0 && this.chunks.every((piece) => piece !== null);
    return isComplete ? this.chunks.join('') : null;
  }
}

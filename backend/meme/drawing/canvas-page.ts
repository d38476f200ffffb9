/*
 * Shows one meme in a web view and keeps it in step with the app around it. The look and the slots
 * come as JSON inside the page; once the fonts have settled, the meme is painted and the app is
 * told that the page is ready. Messages from the app change the texts or the edit mode, which the
 * painting and the buttons share, and lead to a repaint. An export paints a canvas of its own and
 * goes back as base64 in numbered pieces.
 */
import { drawMeme, SIDE } from './draw-meme';
import type { Look, SlotValues } from './look';

/** What the server writes into the page. */
export type PageContent = {
  look: Look;
  slots: { key: string; label: string; value: string; maxLen: number; required: boolean }[];
  exportFailed: string;
};

type Message =
  | { type: 'setSlots'; values: SlotValues }
  | { type: 'setEditMode'; on: boolean }
  | { type: 'export'; requestId: string; targetSize: number };

/** The app takes at most this many pieces of a picture. */
const MOST_PIECES = 256;
const USUAL_PIECE = 262_144;
const LARGEST_EXPORT = 4096;

const content: PageContent = JSON.parse(document.getElementById('content')!.textContent!);
const { look, slots } = content;
const canvas = document.querySelector('canvas')!;
let values: SlotValues = {};
let isEditing = false;

const app = (globalThis as { ReactNativeWebView?: { postMessage: (text: string) => void } })
  .ReactNativeWebView;
/**
 * Without the app's bridge, as in an ordinary browser, messages are dropped silently.
 */
const tell = (message: object) => app?.postMessage(JSON.stringify(message));

/** A text that the app has not given is the template's own; an empty one stays empty. */
const textOf = ({ key, value }: PageContent['slots'][number]) => values[key] ?? value;
const shownValues = (): SlotValues =>
  Object.assign({}, ...slots.map((slot) => ({ [slot.key]: textOf(slot) })));

function paint(target: HTMLCanvasElement, pixels: number, editing: boolean): void {
  // Setting the size, even to the same number, clears a canvas and resets its transform, so the
  // scale below does not add up over repaints.
  target.width = pixels;
  target.height = pixels;
  const context = target.getContext('2d');
  if (!context) throw new Error('No room for a canvas');
  context.scale(pixels / SIDE, pixels / SIDE);
  drawMeme(context, look, shownValues(), { editing });
}

const buttons = new Map<PageContent['slots'][number], HTMLButtonElement>();

function show(): void {
  paint(canvas, Math.round(canvas.clientWidth * devicePixelRatio), isEditing);
  for (const [slot, button] of buttons) {
    button.hidden = !isEditing;
    button.setAttribute('aria-label', [slot.label, textOf(slot)].filter(Boolean).join(': '));
  }
}

for (const { slot: key, box, turn = 0 } of look.words) {
  const slot = slots.find((known) => known.key === key);
  if (!slot) continue;
  const button = document.createElement('button');
  // Design units become percentages, so that a button grows with the page: 250 of 1000 gives 25%.
  const [left, top, width, height] = box.map((part) => `${(part / SIDE) * 100}%`);
  Object.assign(button.style, { left, top, width, height, transform: `rotate(${turn}deg)` });
  // The text is read at the moment of the tap, so the app gets the current one and not the one
  // from page load.
  button.addEventListener('click', () => tell({ type: 'slotTapped', key, value: textOf(slot) }));
  document.body.append(button);
  buttons.set(slot, button);
}

async function sendPicture(requestId: string, targetSize: number): Promise<void> {
  const sheet = document.createElement('canvas');
  try {
    paint(sheet, Math.min(Math.round(targetSize), LARGEST_EXPORT), false);
    const picture = await new Promise<Blob | null>((done) => sheet.toBlob(done, 'image/png'));
    if (!picture?.size) throw new Error('The picture is empty');
    const { width, height } = sheet;
    const base64 = await readBase64(picture);
    // Pieces grow only when the usual size would need more than 256 of them: 1,000,000 characters
    // go as 4 pieces of up to 262,144, while a text over 67,108,864 gets longer pieces.
    const length = Math.max(USUAL_PIECE, Math.ceil(base64.length / MOST_PIECES));
    const total = Math.ceil(base64.length / length);
    tell({ type: 'exportedBegin', requestId, total, width, height });
    for (let index = 0; index < total; index += 1) {
      const data = base64.slice(index * length, (index + 1) * length);
      tell({ type: 'exportedChunk', requestId, index, data });
    }
    tell({ type: 'exportedEnd', requestId });
  } catch (error) {
    console.error(error);
    tell({ type: 'error', requestId, code: 'EXPORT_FAILED', message: content.exportFailed });
  } finally {
    // Some browsers keep the memory of a canvas until it has no size.
    sheet.width = 0;
    sheet.height = 0;
  }
}

const readBase64 = (blob: Blob) =>
  new Promise<string>((done, fail) => {
    const reader = new FileReader();
    reader.onerror = () => fail(reader.error);
    reader.onload = () => done(String(reader.result).replace(/^data:.*?,/, ''));
    reader.readAsDataURL(blob);
  });

addEventListener('message', ({ source, data }) => {
  // The app's own script sends without a window; whoever has one is another page.
  if (source !== null || typeof data !== 'string') return;
  const message: Message = JSON.parse(data);
  // The new set replaces the old one whole, so a slot missing from it shows the template's text
  // again.
  if (message.type === 'setSlots') values = message.values;
  else if (message.type === 'setEditMode') isEditing = message.on;
  else if (message.type === 'export') {
    void sendPicture(message.requestId, message.targetSize);
    return;
  } else return;
  show();
});

async function start(): Promise<void> {
  // Later, a text with new letters would first appear in another font.
  const loads: Promise<unknown>[] = [];
  // A font that fails to load must not keep the page from starting.
  document.fonts.forEach((font) => loads.push(font.load().catch(() => {})));
  await Promise.all(loads);
  show();
  addEventListener('resize', show);
  tell({
    type: 'ready',
    protocolVersion: 1,
    slots: slots.map((slot) => ({ ...slot, value: textOf(slot) })),
  });
}
void start();

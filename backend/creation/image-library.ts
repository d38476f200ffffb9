import { z } from 'zod';

import { ok, readForm, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { Refusal } from '../core/refusal';
import { bilingual } from '../core/wording';
import { cutOut } from './cut-out';

/** What a cut-out goes through, with the time at which each step ends. */
const STEPS = [
  ['preparing_input', 800],
  ['queued', 1600],
  ['processing', 4000],
] as const;

/** How the next cut-out ends; "silent" fails without saying why. */
type End = 'succeeded' | 'failed' | 'silent' | 'needs_attention' | 'without output' | 'never';
type Run = { id: string; ownerId: string; startedAt: number; end: End; url: string };

/** Cuts the subjects out of pictures. */
export const imageLibrary: Feature<{ nextCutOuts?: End[] }> = ({ api, once, uploads }) => {
  const runs = new Map<string, Run>();
  const ends: End[] = [];

  api.post('/image/segmentations', async (call) => {
    const { id: ownerId } = signedIn(call);
    const form = z.object({ mode: z.string(), file: z.instanceof(File) });
    const { mode, file } = await readForm(call, form);
    return once(call, async () => {
      const bytes = Buffer.from(await file.arrayBuffer());
      const cut = await cutOut(bytes, mode).catch(() => {
        throw new Refusal('INVALID_INPUT', {
          message: bilingual(
            '这张图打不开，换一张再试',
            "This image can't be read. Try another one.",
          ),
        });
      });
      const url = uploads.keep(
        new File([new Uint8Array(cut)], 'cut-out.png', { type: 'image/png' }),
      );
      const id = `run-${runs.size + 1}`;
      const run = { id, ownerId, startedAt: Date.now(), end: ends.shift() ?? 'succeeded', url };
      runs.set(id, run);
      return ok(answer(run));
    });
  });

  api.get('/image/segmentations/:id', (call) => {
    const run = runs.get(call.req.param('id'));
    if (!run || run.ownerId !== signedIn(call).id) throw new Refusal('NOT_FOUND');
    return ok(answer(run));
  });

  return { seed: ({ nextCutOuts = [] }) => void ends.push(...nextCutOuts) };
};

function answer({ id, startedAt, end, url }: Run) {
  const age = Date.now() - startedAt;
  const running = STEPS.find(([, until]) => age < until || (end === 'never' && until === 4000));
  if (running) return { runId: id, status: running[0] };
  const message = bilingual('没有找到主体，换一张图试试', 'No subject found. Try another image.');
  switch (end) {
    case 'failed':
      return { runId: id, status: 'failed', error: { code: 'NO_SUBJECT', message } };
    case 'silent':
      return { runId: id, status: 'failed' };
    case 'needs_attention':
      return { runId: id, status: 'needs_attention' };
    default:
      return {
        runId: id,
        status: 'succeeded',
        outputAsset: { available: end !== 'without output', url, contentType: 'image/png' },
      };
  }
}

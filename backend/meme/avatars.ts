import { z } from 'zod';

import { ok, readBody, readForm, signedIn, type Call } from '../core/answers';
import type { Feature } from '../core/feature';
import { Refusal } from '../core/refusal';
import { bilingual } from '../core/wording';
import { drawAvatar } from './avatar-picture';
import { type Persona, PERSONAS, type QuizType } from './personas';

const LOOKING_MS = 3000;
const DRAWING_MS = 4000;
const MOST_REGENERATIONS = 3;

const NO_PICTURE = bilingual(
  '这张照片打不开，换一张试试',
  "This photo can't be opened. Try another one.",
);

/** How the next tasks end. */
type Plan = { errorCode?: string; withoutUrl?: boolean; stopsPolling?: boolean };

type Task = {
  id: string;
  ownerId: string;
  kind: QuizType;
  persona: Persona;
  photo: Buffer;
  url: string;
  createdAt: number;
  /** How many avatars of this photo came before it. */
  generation: number;
  plan: Plan;
};

const kindSchema = z.enum(['mbti', 'sbti']);
const creationSchema = z.object({ kind: kindSchema, code: z.string(), photo: z.instanceof(File) });

export const memeAvatars: Feature<{ next: Plan[] }> = ({ api, uploads }) => {
  const tasks = new Map<string, Task>();
  const plans: Plan[] = [];

  function personaOf(kind: QuizType, code: string): Persona {
    const persona = PERSONAS[kind].find((known) => known.code === code);
    if (!persona) throw new Refusal('INVALID_INPUT');
    return persona;
  }
  function find(call: Call): Task {
    const { id } = signedIn(call);
    const task = tasks.get(call.req.param('taskId') ?? '');
    if (task?.ownerId !== id) throw new Refusal('NOT_FOUND');
    return task;
  }
  const isRunning = ({ createdAt }: Task) => Date.now() < createdAt + LOOKING_MS + DRAWING_MS;

  async function start(wish: Pick<Task, 'ownerId' | 'kind' | 'persona' | 'photo' | 'generation'>) {
    const picture = await drawAvatar(wish.photo, wish.persona).catch(() => {
      throw new Refusal('INVALID_INPUT', { message: NO_PICTURE });
    });
    const file = new File([new Uint8Array(picture)], 'avatar.png', { type: 'image/png' });
    const id = `avatar-${tasks.size + 1}`;
    const plan = plans.shift() ?? {};
    tasks.set(id, { ...wish, id, plan, url: uploads.keep(file), createdAt: Date.now() });
    return ok({ taskId: id });
  }

  api.post('/meme/mbti/avatar', async (call) => {
    const { id: ownerId } = signedIn(call);
    const { kind, code, photo } = await readForm(call, creationSchema);
    const persona = personaOf(kind, code);
    const content = Buffer.from(await photo.arrayBuffer());
    return start({ ownerId, kind, persona, photo: content, generation: 0 });
  });

  api.get('/meme/mbti/avatar/:taskId', (call) => {
    const task = find(call);
    const { createdAt, url, persona, plan } = task;
    const { errorCode, withoutUrl, stopsPolling } = plan;
    if (isRunning(task)) {
      const isLooking = Date.now() < createdAt + LOOKING_MS;
      return ok({
        status: isLooking ? 'VL_RUNNING' : 'IMAGE_RUNNING',
        needsContinuePolling: !stopsPolling,
        pollIntervalMs: 1000,
      });
    }
    if (errorCode) return ok({ status: 'FAILED', errorCode, needsContinuePolling: false });
    return ok({
      status: 'DONE',
      resultUrl: withoutUrl ? undefined : url,
      subtitle: persona.cn,
      needsContinuePolling: false,
    });
  });

  api.post('/meme/mbti/avatar/:taskId/regenerate', async (call) => {
    const task = find(call);
    const { code } = await readBody(call, z.object({ code: z.string().optional() }));
    const { ownerId, kind, photo, generation } = task;
    const persona = code ? personaOf(kind, code) : task.persona;
    if (isRunning(task) || generation >= MOST_REGENERATIONS) throw new Refusal('INVALID_INPUT');
    return start({ ownerId, kind, persona, photo, generation: generation + 1 });
  });

  return { seed: ({ next }) => void plans.push(...next) };
};

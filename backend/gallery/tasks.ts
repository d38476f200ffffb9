/*
 * Runs the making of pictures as timed tasks that cost credits. A request is checked, its picture
 * is drawn at once, and start charges the owner, stores the task and sets a time for settle, which
 * later either adds a work and an asset or gives credits back. No phase is stored: answer works it
 * out from the clock at each request, so polling moves nothing forward. Tasks, balances and the
 * queue of planned endings live in memory in createTasks, which the routes reach through
 * toolkit.shared.
 */
import { z } from 'zod';

import type { GalleryTask, GalleryTaskInput } from '../../src/features/gallery/tasks/schema';
import { artPicture } from '../art/pictures';
import { type Call, ok, readBody, readForm, signedIn } from '../core/answers';
import type { Feature, Toolkit } from '../core/feature';
import type { Person } from '../core/people';
import { Refusal } from '../core/refusal';
import { bilingual, languageOf } from '../core/wording';
import { createInbox } from '../notifications/inbox';
import type { Work } from './records';
import { drawResult, type Result, wishOf } from './results';
import { checkWords } from './rules';
import { createGallery } from './store';
import { SUBJECTS } from './subjects';
import { createTemplates, ratioOf, type Template } from './templates';
import { createAssets } from './user-assets';

/** Of most templates. */
const COST = 4;
/**
 * Nothing is stored for a person until the first payment; until then balance falls back to this.
 * At the default cost it covers 30 tasks.
 */
const FIRST_CREDITS = 120;

/** How long a task takes, by its stages. */
const STAGES = [
  ['queued', 2_000],
  ['preparing', 2_000],
  ['rendering', 6_000],
  ['finalizing', 2_000],
] as const;
/**
 * Must equal the sum of the lengths in STAGES (2,000 + 2,000 + 6,000 + 2,000), because progressAt
 * divides by it to get each stage's share. With a larger number the shares would end before the
 * task does, and no stage would be found near the end.
 */
const USUAL_TOTAL = 12_000;
/** The work is made a moment after the picture. */
const UNTIL_WORK = 1_500;

/**
 * A value may be a plain string, a bare list, which assetIdsOf reads as asset ids, or an object
 * whose mode says whether it holds images or text. The ratio takes one or two digits on each side,
 * so 3:4 and 16:9 pass and 100:1 does not.
 */
const inputSchema: z.ZodType<GalleryTaskInput> = z.object({
  templateId: z.string().min(1),
  values: z.record(
    z.string(),
    z.union([
      z.string(),
      z.array(z.string()),
      z.object({ mode: z.literal('image'), assetIds: z.array(z.string()) }),
      z.object({ mode: z.literal('text'), value: z.string() }),
    ]),
  ),
  aspectRatio: z.string().regex(/^\d{1,2}:\d{1,2}$/),
  promptOverride: z.string().max(4000).optional(),
  referencedAssetIds: z.array(z.string()).optional(),
  sourceWorkId: z.string().optional(),
  useReference: z.boolean().optional(),
});
type Task = {
  id: string;
  ownerId: string;
  input: GalleryTaskInput;
  createdAt: number;
  /** From the start to the picture, or to the failure. */
  duration: number;
  /**
   * Set from the start when the task is going to fail; answer keeps it back until the duration is
   * over.
   */
  errorCode: string | null;
  cost: number;
  /** What comes back if it fails; null while nobody has decided. */
  refund: number | null;
  result: Result;
  workId: string | null;
  /** The result was handed out, or the credits were given back. */
  isSettled: boolean;
};

/** How the next tasks end. */
type Plan = { errorCode?: string; duration?: number; refund?: number | null };

type Beginning = { id?: string; createdAt?: number; picture?: Result };

function createTasks(toolkit: Toolkit) {
  const { works, newId, addWork } = toolkit.shared(createGallery);
  const templates = toolkit.shared(createTemplates);
  const assets = toolkit.shared(createAssets);
  const inbox = toolkit.shared(createInbox);
  const tasks = new Map<string, Task>();
  const credits = new Map<string, number>();
  const balance = (personId: string) => credits.get(personId) ?? FIRST_CREDITS;
  // A negative amount adds credits, which is how settle refunds. The balance is not checked here;
  // begin does that beforehand.
  const pay = (personId: string, amount: number) =>
    credits.set(personId, balance(personId) - amount);
  // Taken from the front, one for each task begun through the routes, whoever begins it.
  const plans: Plan[] = [];

  function start(
    ownerId: string,
    input: GalleryTaskInput,
    { errorCode, duration = USUAL_TOTAL, refund }: Plan = {},
    { id = newId('task'), createdAt = Date.now(), picture }: Beginning = {},
  ): Task {
    const { style, cost = COST } = templates.find(input.templateId);
    const result = picture ?? {
      ...artPicture({ style, seed: id }, ratioOf(input.aspectRatio)),
      contentType: 'image/jpeg',
    };
    // An undefined refund means the full cost, while null is kept as "undecided". Writing this
    // with ?? would merge the two and refund the undecided ones.
    const task: Task = {
      id,
      ownerId,
      input,
      createdAt,
      duration,
      errorCode: errorCode ?? null,
      cost,
      refund: refund === undefined ? cost : refund,
      result,
      workId: null,
      isSettled: false,
    };
    tasks.set(id, task);
    pay(ownerId, cost);
    // A usual success settles 13,500 ms after createdAt, 12,000 for the picture and 1,500 more for
    // the work. A failure settles right at the end of its duration.
    toolkit.at(createdAt + duration + (errorCode ? 0 : UNTIL_WORK), () => settle(task));
    return task;
  }

  /** Hands out the result, or gives the credits back. */
  function settle(task: Task): void {
    const { id, ownerId, input, errorCode, refund, result } = task;
    task.isSettled = true;
    const template = templates.find(input.templateId);
    const { title, style } = template;
    if (errorCode) {
      // With a refund of 4 this pays -4, so the balance rises by 4. An undecided refund moves
      // nothing.
      pay(ownerId, -(refund ?? 0));
      inbox.tell(ownerId, 'gallery.task.failed', {
        body: title,
        taskId: id,
        taskErrorCode: errorCode,
      });
      return;
    }
    const { category, tags } = SUBJECTS[style];
    // No status is given, so the work starts as a DRAFT by the default in addWork.
    const work = addWork({
      authorId: ownerId,
      title,
      picture: result,
      style,
      tags: [category, ...tags],
      prompt: wishOf(template, input),
      templateId: input.templateId,
      sourceTaskId: id,
      createdAt: Date.now(),
    });
    // From here on answer stops asking for more polling, since a succeeded task now has its work.
    task.workId = work.id;
    assets.add({
      ownerId,
      name: title,
      ...result,
      usedAt: Date.now(),
      createdAt: new Date().toISOString(),
    });
    inbox.tell(ownerId, 'gallery.task.succeeded', {
      body: title,
      taskId: id,
      workId: work.id,
      link: `/work/${work.id}`,
      imageUrl: result.url,
    });
  }

  /** A settled user made a few things before; somebody else is in the middle of it. */
  const hour = 3_600_000;
  // Goes through start directly, so these tasks are charged like others but skip the balance check
  // and take nothing from the plans. An unknown username is passed over.
  const earlier = (username: string, templateId: string, ago: number, plan?: Plan) => {
    const person = toolkit.people.byUsername(username);
    if (person)
      start(
        person.id,
        { templateId, values: {}, aspectRatio: templates.find(templateId).defaultAspectRatio },
        plan,
        { createdAt: Date.now() - ago },
      );
  };
  // The ages come out as 7, 38, 69 and 100 hours.
  ['mascot', 'window', 'arcana', 'badge'].forEach((style, index) =>
    earlier('linxi', `prompt-${style}`, (index * 31 + 7) * hour),
  );
  earlier('linxi', 'prompt-poster', 50 * hour, { errorCode: 'TIMEOUT' });
  earlier('akin', 'prompt-mascot', 0, { duration: 90_000 });
  earlier('akin', 'prompt-poster', 0, { duration: 30_000, errorCode: 'SENSITIVE_CONTENT_OUTPUT' });

  return { tasks, works, newId, plans, balance, pay, start };
}

export const galleryTasks: Feature<{ next?: Plan[]; credits?: Record<string, number> }> = (
  toolkit,
) => {
  const { api, people, uploads } = toolkit;
  const { tasks, works, newId, plans, balance, pay, start } = toolkit.shared(createTasks);
  const templates = toolkit.shared(createTemplates);
  const assets = toolkit.shared(createAssets);

  // A task of somebody else is refused just like one that does not exist, so the reply does not
  // reveal which ids are taken.
  const find = (call: Call): Task => {
    const viewer = signedIn(call);
    const task = tasks.get(call.req.param('id') ?? '');
    if (task?.ownerId !== viewer.id) throw new Refusal('NOT_FOUND');
    return task;
  };

  api.get('/gallery/credits', (call) => ok({ balance: balance(signedIn(call).id) }));
  api.post('/gallery/credits/quote', async (call) => {
    const viewer = signedIn(call);
    const { templateId } = await readBody(
      call,
      z.object({ scene: z.string(), templateId: z.string() }),
    );
    const { cost = COST } = templates.find(templateId);
    const left = balance(viewer.id);
    return ok({ canAfford: left >= cost, cost, balance: left });
  });

  api.get('/gallery/tasks', (call) => {
    const { id } = signedIn(call);
    const mine = [...tasks.values()].filter(({ ownerId }) => ownerId === id).reverse();
    const items = mine.map((task) => answer(task, templates.find(task.input.templateId), works));
    return ok({
      items,
      hasRunning: items.some(({ needsContinuePolling }) => needsContinuePolling),
    });
  });
  api.get('/gallery/tasks/:id', (call) => {
    const task = find(call);
    return ok(answer(task, templates.find(task.input.templateId), works));
  });

  // The order matters: the id comes first because the drawing is seeded with it, and start comes
  // last, so a drawing that throws costs no credits and uses up no plan. With no plan left, shift
  // gives undefined and start falls back to an ordinary success.
  const begin = async (call: Call, viewer: Person, input: GalleryTaskInput) => {
    const template = templates.find(input.templateId);
    if (balance(viewer.id) < (template.cost ?? COST))
      throw new Refusal('INSUFFICIENT_CREDITS', {
        status: 402,
        message: bilingual('可用次数不足', 'Not enough uses left'),
      });
    const id = newId('task');
    const photos = assetIdsOf(input).map((assetId) => assets.find(viewer.id, assetId).url);
    const readsEnglish = languageOf(call) === 'en';
    const picture = await drawResult(uploads, { template, input, seed: id, photos, readsEnglish });
    start(viewer.id, input, plans.shift(), { id, picture });
    return ok({ taskId: id });
  };

  api.post('/gallery/tasks', async (call) => {
    const viewer = signedIn(call);
    const input = await readBody(call, inputSchema);
    const template = templates.find(input.templateId);
    if (template.retired) throw new Refusal('TEMPLATE_UNAVAILABLE');
    if (input.promptOverride && template.hidePromptEditor)
      throw new Refusal('PROMPT_OVERRIDE_NOT_ALLOWED');
    // Gathers only what people typed: {a: 'cat', b: ['x'], c: {mode: 'text', value: 'hat'}} gives
    // cat and hat. Lists and image values hold asset ids and add nothing.
    const values = Object.values(input.values).flatMap((value) =>
      typeof value === 'object' && 'value' in value
        ? value.value
        : typeof value === 'string'
          ? value
          : [],
    );
    checkWords(input.promptOverride, ...values);
    for (const assetId of assetIdsOf(input)) assets.find(viewer.id, assetId);
    return begin(call, viewer, input);
  });
  api.post('/gallery/tasks/:id/retry', (call) => {
    const viewer = signedIn(call);
    const { input, errorCode, isSettled } = find(call);
    // The error code is there from the start of a doomed task, so isSettled is needed as well to
    // tell that it has failed and its refund has been dealt with. A retry is a new task with its
    // own id and charge; the old one stays.
    if (!errorCode || !isSettled) throw new Refusal('INVALID_STATE');
    return begin(call, viewer, input);
  });

  // No pushes go out from here, so there is none to call back.
  api.post('/gallery/tasks/:id/dismiss-notification', (call) => {
    find(call);
    return ok();
  });

  const upload = async (call: Call) => {
    const { id } = signedIn(call);
    const { file } = await readForm(call, z.object({ file: z.instanceof(File) }));
    const { assetId, url } = await assets.upload(id, file, '', false);
    return ok({ assetId, url });
  };
  api.post('/gallery/uploads', upload);
  api.post('/gallery/match-uploads', upload);
  api.post('/gallery/match/prepare', async (call) => {
    const viewer = signedIn(call);
    const { assetId, templateId } = await readBody(
      call,
      z.object({ assetId: z.string(), templateId: z.string(), inputId: z.string() }),
    );
    templates.find(templateId);
    const { url } = assets.find(viewer.id, assetId);
    return ok({ assetId, url });
  });

  return {
    seed({ next = [], credits = {} }) {
      plans.push(...next);
      for (const [username, amount] of Object.entries(credits)) {
        const { id } = people.named(username);
        // Sets the balance to exactly the amount: from 120 to 10 it pays 110, which leaves 10.
        pay(id, balance(id) - amount);
      }
    },
  };
};

/** The pictures that a wish names, in its inputs and beside them. */
function assetIdsOf({ values, referencedAssetIds = [] }: GalleryTaskInput): string[] {
  // The typeof test must come before "in", which throws on a plain string. Ids are not made
  // unique, so one named both in a value and beside it appears twice.
  const used = Object.values(values).flatMap((value) => {
    if (Array.isArray(value)) return value;
    return typeof value === 'object' && 'assetIds' in value ? value.assetIds : [];
  });
  return [...used, ...referencedAssetIds];
}

/** What a task looks like at this moment. */
function answer(task: Task, template: Template, works: Map<string, Work>): GalleryTask {
  const { id, createdAt, duration, errorCode, cost, result, workId } = task;
  const age = Date.now() - createdAt;
  // At an age of 12,500 of 12,000 the phase is already succeeded, but workId is still null, so the
  // client is told to keep polling until settle has run.
  const isRunning = age < duration;
  const phase = isRunning ? 'running' : errorCode ? 'failed' : 'succeeded';
  const progress = isRunning ? progressAt(age, duration) : undefined;
  // Null survives only for a failed task whose refund is undecided; then settled is false and the
  // refunded amount shows as 0.
  const refunded = phase === 'failed' ? task.refund : 0;
  const { style, title } = template;
  return {
    id,
    phase,
    status: progress?.stage === 'queued' ? 'PENDING' : phase.toUpperCase(),
    needsContinuePolling: isRunning || (phase === 'succeeded' && !workId),
    progress,
    resultUrl: phase === 'succeeded' ? result.url : undefined,
    workId,
    workStatus: works.get(workId ?? '')?.status,
    errorCode: phase === 'failed' ? errorCode : undefined,
    credits: {
      settled: !isRunning && refunded !== null,
      charged: cost,
      refunded: refunded ?? 0,
    },
    templateId: template.id,
    templateTitle: title,
    templateCover: artPicture({ style, seed: 'cover' }, ratioOf(template.defaultAspectRatio)).url,
    createdAt: new Date(createdAt).toISOString(),
    finishedAt: isRunning ? null : new Date(createdAt + duration).toISOString(),
  };
}

/**
 * Stretches the stages to the task's own duration. For 90,000 ms they end at 15,000, 30,000,
 * 75,000 and 90,000, so an age of 40,000 is in rendering, index 2, with 50,000 left. The age must
 * be below the duration, which answer ensures by calling this only for a running task.
 */
function progressAt(age: number, duration: number) {
  let end = 0;
  // The search stops at the first match, so end is left at the end of the current stage, and the
  // queue position below relies on that.
  const index = STAGES.findIndex(([, length]) => {
    end += (length / USUAL_TOTAL) * duration;
    return age < end;
  });
  const [stage, length] = STAGES[index]!;
  // The queue counts down from 3 to 1: in a usual task, 500 ms in gives 2.25, rounded up to 3, and
  // 1,500 ms in gives 0.75, rounded up to 1.
  return {
    stage,
    stageIndex: index,
    stageCount: STAGES.length,
    queuePosition:
      stage === 'queued'
        ? Math.ceil(((end - age) / ((length / USUAL_TOTAL) * duration)) * 3)
        : undefined,
    expectedTotalMs: duration,
    expectedRemainingMs: duration - age,
  };
}

import { z } from 'zod';

import { artPicture, deliverPicture } from '../art/pictures';
import { ok, readBody, readQuery, signedIn, type Call } from '../core/answers';
import type { Feature } from '../core/feature';
import { Refusal } from '../core/refusal';
import { bilingual } from '../core/wording';
import { createAnswers } from './answers';
import { createInbox } from '../notifications/inbox';
import type { Work } from './records';
import { checkWords, isOpenToPosts } from './rules';
import { createGallery } from './store';

/** Widths of the pictures that are asked for by the id of their work. */
const VARIANTS = { thumb: 320, card: 640, preview: 900, detail: 1280 } as const;

const publication = z.object({
  taskId: z.string().min(1),
  title: z.string().trim().min(1).max(120),
  tags: z.array(z.string().trim().min(1).max(30)).max(10),
  communityId: z.string().optional(),
  postText: z.string().max(5000).optional(),
  commentsEnabled: z.boolean(),
});

type Review = { status: 'PUBLISHED' | 'PENDING' | 'REJECTED'; rejectReason?: string };

/** Whoever wants to see a certain end writes one of these words into the title. */
const REVIEWS: [RegExp, Review][] = [
  [/review/i, { status: 'PENDING' }],
  [
    /reject/i,
    {
      status: 'REJECTED',
      rejectReason: bilingual('图里有别人的商标', "The image shows somebody else's trademark"),
    },
  ],
];
/** A work with this word in its title goes public without a post. */
const WITHOUT_POST = /alone/i;

type Seed = {
  /** What the next publication comes to. */
  nextReview?: Review;
  /** Works by handle of their author; what is missing stays at its usual value. */
  works?: (Partial<Omit<Work, 'authorId'>> & { author: string; title: string })[];
};

export const galleryWorks: Feature<Seed> = (toolkit) => {
  const { api, people, uploads } = toolkit;
  const { works, addPost, addWork } = toolkit.shared(createGallery);
  const answers = toolkit.shared(createAnswers);
  const inbox = toolkit.shared(createInbox);
  let nextReview: Review | null = null;

  const find = (id = ''): Work => {
    const work = works.get(id);
    if (!work) throw new Refusal('NOT_FOUND');
    return work;
  };
  const findOwn = (call: Call): Work => {
    const viewer = signedIn(call);
    const work = find(call.req.param('id'));
    if (work.authorId !== viewer.id) throw new Refusal('FORBIDDEN');
    return work;
  };

  api.get('/gallery/work-images/:workId', (call) => {
    const { variant } = readQuery(
      call,
      z.object({ variant: z.enum(['thumb', 'card', 'preview', 'detail']) }),
    );
    const { url } = find(call.req.param('workId')).picture;
    return deliverPicture(url, uploads, { width: VARIANTS[variant], type: 'webp' });
  });

  api.get('/gallery/works/:id', (call) => {
    const work = find(call.req.param('id'));
    // Others see a work only while it is published.
    if (work.status !== 'PUBLISHED' && work.authorId !== call.var.viewer?.id)
      throw new Refusal('NOT_FOUND');
    return ok(answers.work(work));
  });

  api.post('/gallery/works/:id/view', (call) => {
    const { id } = find(call.req.param('id'));
    const box = call.var.viewer ? inbox.boxOf(call.var.viewer.id) : [];
    for (const message of box)
      if (message.workId === id) message.readAt ??= new Date().toISOString();
    return ok();
  });

  api.post('/gallery/works/:id/archive', (call) => {
    const work = findOwn(call);
    work.status = 'ARCHIVED';
    return ok(answers.work(work));
  });

  function publish(work: Work, title = work.title): void {
    if (work.status === 'PUBLISHED') throw new Refusal('ALREADY_PUBLISHED');
    if (work.draftPostId) throw new Refusal('IN_DRAFT_BATCH');
    const wished = REVIEWS.find(([word]) => word.test(title))?.[1];
    const { status, rejectReason = null } = nextReview ?? wished ?? { status: 'PUBLISHED' };
    nextReview = null;
    Object.assign(work, {
      status,
      rejectReason,
      publishedAt: status === 'PUBLISHED' ? Date.now() : null,
    });
  }

  api.patch('/gallery/works/:id/visibility', async (call) => {
    const work = findOwn(call);
    await readBody(call, z.object({ visibility: z.literal('PUBLIC') }));
    publish(work);
    return ok({ status: work.status, rejectReason: work.rejectReason });
  });

  api.post('/gallery/works/publish', async (call) => {
    const viewer = signedIn(call);
    const { taskId, title, tags, communityId, postText, commentsEnabled } = await readBody(
      call,
      publication,
    );
    const work = [...works.values()].find(({ sourceTaskId }) => sourceTaskId === taskId);
    if (!work) throw new Refusal('NOT_FOUND');
    if (work.authorId !== viewer.id) throw new Refusal('FORBIDDEN');
    checkWords(title, postText, ...tags);
    if (communityId && !isOpenToPosts(communityId)) throw new Refusal('INVALID_INPUT');
    publish(work, title);
    Object.assign(work, { title, tags, communityId: communityId ?? null, commentsEnabled });
    const post =
      work.status === 'PUBLISHED' && !WITHOUT_POST.test(title)
        ? addPost({
            authorId: viewer.id,
            communityId: communityId ?? null,
            title,
            content: postText ?? '',
            workIds: [work.id],
            tags,
            commentsEnabled,
          })
        : null;
    return ok({ status: work.status, rejectReason: work.rejectReason, postId: post?.id ?? null });
  });

  return {
    seed({ nextReview: review, works: wanted = [] }) {
      if (review) nextReview = review;
      for (const { author, ...fields } of wanted) {
        const picture = artPicture({ style: 'mascot', seed: fields.title });
        addWork({ picture, ...fields, authorId: people.named(author).id });
      }
    },
  };
};

import { z } from 'zod';

import type { GalleryCommunity, GalleryFeatureItem } from '../../src/features/gallery/feeds/schema';
import type { GalleryFeatureSummary } from '../../src/features/topics/schema';
import { STYLE_NAMES, type StyleName } from '../art/artwork';
import { coverPicture } from '../art/pictures';
import { hash } from '../art/random';
import { shownOn } from '../art/shown';
import { type Call, ok, readBody, readQuery, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { finderFor } from '../core/finding';
import { pageByCursor } from '../core/paging';
import { Refusal } from '../core/refusal';
import { bilingual, inEnglish, inEveryLanguage } from '../core/wording';
import { createAnswers } from './answers';
import { createFollows } from './follows';
import type { Post, Work } from './records';
import { isOpenToPosts } from './rules';
import { createGallery } from './store';
import { SUBJECTS } from './subjects';
import { createTemplates } from './templates';
import { CATEGORIES, COMMUNITIES, TOPICS } from './texts';

const HOT_PAGE = 40;
const HOT_PAGES = 3;

type Topic = {
  id: string;
  key: string;
  title: string;
  subtitle?: string;
  tag?: string;
  styles: StyleName[];
  cover?: string;
  phase: 'ongoing' | 'ended';
};

/** Running topics stand first and last; a whole page between them holds only ended ones. */
function makeTopics(): Topic[] {
  const running = TOPICS.map((topic): Topic => ({
    ...topic,
    id: `topic-${topic.key}`,
    phase: 'ongoing',
  }));
  const ended = STYLE_NAMES.map((style, index): Topic => {
    const month = new Date(Date.now() - (index + 1) * 30.4 * 86_400_000);
    const key = `monthly-${style}`;
    const [title = ''] = SUBJECTS[style].titles;
    return {
      id: `topic-${key}`,
      key,
      title: bilingual(
        `${month.getUTCFullYear()} 年 ${month.getUTCMonth() + 1} 月主题：${title}`,
        `${month.toLocaleDateString('en', { month: 'long', year: 'numeric', timeZone: 'UTC' })}: ${inEnglish(title)}`,
      ),
      styles: [style],
      phase: 'ended',
    };
  });
  return [...running.slice(0, -2), ...ended, ...running.slice(-2)];
}

type Seed = {
  /** Keys of topics for which nobody has picked anything yet. */
  topicsWithoutPreviews?: string[];
};

export const galleryFeed: Feature<Seed> = (toolkit) => {
  const { api } = toolkit;
  const { works, published } = toolkit.shared(createGallery);
  const answers = toolkit.shared(createAnswers);
  const follows = toolkit.shared(createFollows);
  const templates = toolkit.shared(createTemplates);
  const topics = makeTopics();
  let withoutPreviews: string[] = [];
  const categoryOrders = new Map<string, string[]>();

  const isPublic = ({ status }: Work) => status === 'PUBLISHED';
  const publicWorks = () => [...works.values()].filter(isPublic);
  /** Each language has names of its own for the tags. */
  const hasTag = (name: string) => {
    const key = name.toLowerCase();
    const isNamed = (text: string) => text.toLowerCase() === key;
    return ({ tags }: { tags: string[] }) => tags.flatMap(inEveryLanguage).some(isNamed);
  };

  const hotQuery = z.object({
    sort: z.literal('hot'),
    page: z.coerce.number().int().min(0).default(0),
    seed: z.string().default(''),
  });
  const feedQuery = z.discriminatedUnion('sort', [
    hotQuery,
    z.object({ sort: z.enum(['latest', 'following']) }),
  ]);

  /** Room for items that are no posts. */
  const mixedPage = (call: Call, posts: Post[]) => {
    const { items, nextCursor } = answers.postPage(call, posts);
    return ok({ items: items.map((data) => ({ type: 'post', data })), nextCursor });
  };

  api.get('/gallery/feed', (call) => {
    const query = readQuery(call, feedQuery);
    if (query.sort === 'hot') {
      const newest = published().slice(0, HOT_PAGE * HOT_PAGES);
      // Each post has a place of its own, so that a new one moves no other.
      const place = new Map(newest.map((post) => [post, hash(query.seed + post.id)]));
      const order = newest.sort((one, other) => place.get(one)! - place.get(other)!);
      // People go on publishing while others scroll, so a page can begin with the last one's end.
      const start = query.page * HOT_PAGE - (query.page === 1 ? 1 : 0);
      const items = order.slice(start, (query.page + 1) * HOT_PAGE);
      const hasMore = (query.page + 1) * HOT_PAGE < order.length;
      return ok({ items: items.map((post) => answers.post(post, call.var.viewer)), hasMore });
    }
    let posts = published();
    if (query.sort === 'following') {
      const followed = follows.of(signedIn(call).id);
      posts = posts.filter(({ authorId }) => followed.has(authorId));
    }
    return mixedPage(call, posts);
  });

  api.get('/gallery/feed/tag', (call) => {
    const { name } = readQuery(call, z.object({ name: z.string().min(1) }));
    return mixedPage(call, published().filter(hasTag(name)));
  });

  api.get('/gallery/categories', () =>
    ok(
      CATEGORIES.map((line, index) => {
        const [key, name] = line.split('|');
        return { key, name, sortOrder: (index + 1) * 10 };
      }),
    ),
  );
  api.get('/gallery/me/category-order', (call) =>
    ok({ categoryKeys: categoryOrders.get(signedIn(call).id) ?? [] }),
  );
  api.put('/gallery/me/category-order', async (call) => {
    const viewer = signedIn(call);
    const order = await readBody(call, z.object({ categoryKeys: z.array(z.string()).max(100) }));
    categoryOrders.set(viewer.id, order.categoryKeys);
    return ok(order);
  });

  api.get('/gallery/tags/hot', (call) => {
    const { limit } = readQuery(
      call,
      z.object({ limit: z.coerce.number().int().min(1).max(50).default(12) }),
    );
    const uses = new Map<string, number>();
    const count = ({ tags }: Post) =>
      tags.forEach((tag) => uses.set(tag, (uses.get(tag) ?? 0) + 1));
    published().forEach(count);
    const hottest = [...uses].sort(([, one], [, other]) => other - one).slice(0, limit);
    return ok(hottest.map(([name, postsCount]) => ({ name, postsCount })));
  });

  api.get('/gallery/communities', (call) => {
    const withWorks = call.req.query('works') === '1';
    const communities = COMMUNITIES.map((community): GalleryCommunity => {
      const { id } = community;
      const theirs = withWorks ? publicWorks().filter(({ communityId }) => communityId === id) : [];
      return {
        ...community,
        coverUrl: id === 'night' ? null : coverPicture(id).url,
        postingEnabled: isOpenToPosts(id),
        works: theirs.slice(0, 6).map((work) => ({ id: work.id, image: work.picture.url })),
      };
    });
    return ok({ communities });
  });
  api.get('/gallery/posts', (call) => {
    const { communityId } = readQuery(call, z.object({ communityId: z.string().min(1) }));
    const theirs = published().filter((post) => post.communityId === communityId);
    theirs.sort((one, other) => Number(other.pinned) - Number(one.pinned));
    return ok(answers.postPage(call, theirs));
  });

  /** Its styles take turns. */
  const topicWorks = (topic: Topic): Work[] => {
    // Of the works that were posted together, one is enough.
    const first = published().flatMap(({ workIds }) => workIds.slice(0, 1));
    const shown = first.flatMap((id) => works.get(id) ?? []).filter(isPublic);
    const byStyle = topic.styles.map((wanted) => {
      // Some things are eaten and some are kept, and their works are tagged with that.
      const isAbout = ({ style, tags }: Work) =>
        style === wanted && (style !== 'thing' || !topic.tag || tags.includes(topic.tag));
      const theirs = shown.filter(isAbout);
      // Topics that share a style begin with different works.
      const start = topics.indexOf(topic) % Math.max(theirs.length, 1);
      return [...theirs.slice(start), ...theirs.slice(0, start)];
    });
    return Array.from({ length: Math.max(...byStyle.map(({ length }) => length)) }).flatMap(
      (_, turn) => byStyle.flatMap((theirs) => theirs[turn] ?? []),
    );
  };
  /** Every fourth one is a template that makes such pictures. */
  const topicItems = (topic: Topic): GalleryFeatureItem[] => {
    const pictures = topicWorks(topic).map((work) => ({
      type: 'work' as const,
      work: answers.workSummary(work),
    }));
    const tools = templates
      .list()
      .filter(({ style }) => topic.styles.includes(style))
      .map((template) => ({ type: 'template' as const, template: templates.answer(template) }));
    return pictures.flatMap((item, index) => {
      const tool = index % 3 === 1 ? tools[(index - 1) / 3] : undefined;
      return tool ? [item, tool] : [item];
    });
  };
  const topicSummary = (topic: Topic, withPreviews: boolean): GalleryFeatureSummary => {
    const items = topicItems(topic);
    const { url, width, height } = coverPicture(topic.cover ?? topic.key, topic.styles);
    const previews = items.slice(0, 8).map((item) =>
      item.type === 'work'
        ? { type: item.type, id: item.work.id, title: item.work.title, cover: item.work.image }
        : {
            type: item.type,
            id: item.template.id,
            title: item.template.title,
            cover: item.template.cover,
          },
    );
    return {
      id: topic.id,
      key: topic.key,
      title: topic.title,
      image: url,
      imageWidth: width,
      imageHeight: height,
      itemCount: items.length,
      phase: topic.phase,
      previews: withPreviews && !withoutPreviews.includes(topic.key) ? previews : [],
    };
  };
  const topic = (key: string) => {
    const found = topics.find((known) => known.key === key);
    if (!found) throw new Refusal('NOT_FOUND');
    return found;
  };

  api.get('/gallery/features', (call) => {
    const { items, nextCursor } = pageByCursor(call, topics);
    return ok({ items: items.map((item) => topicSummary(item, false)), nextCursor });
  });
  api.get('/gallery/home/features', (call) => {
    const { items, nextCursor } = pageByCursor(
      call,
      topics.filter(({ phase }) => phase === 'ongoing'),
      3,
    );
    return ok({ items: items.map((item) => topicSummary(item, true)), nextCursor });
  });
  api.get('/gallery/features/:key', (call) => {
    const found = topic(call.req.param('key'));
    const { id, key, title, subtitle, tag } = found;
    const items = topicItems(found).slice(0, 20);
    return ok({
      id,
      key,
      title,
      subtitle,
      tag,
      image: coverPicture(found.cover ?? key, found.styles).url,
      items,
    });
  });
  api.get('/gallery/features/:key/items', (call) =>
    ok(pageByCursor(call, topicItems(topic(call.req.param('key'))))),
  );

  const SEARCH_PAGE = 20;
  api.get('/gallery/search/works', (call) => {
    const { q, page } = readQuery(
      call,
      z.object({ q: z.string().trim().min(1), page: z.coerce.number().int().min(1).default(1) }),
    );
    const has = finderFor(q);
    const named = publicWorks().filter(({ title, tags, authorId, picture }) =>
      has(title, ...tags, shownOn(picture.url), toolkit.people.card(authorId).name),
    );
    // Who has read of a topic finds what it gathers.
    const gathered = topics
      .filter(({ phase, title }) => phase === 'ongoing' && has(title))
      .flatMap(topicWorks);
    const found = [...new Set([...named, ...gathered])];
    return ok({
      works: found.slice((page - 1) * SEARCH_PAGE, page * SEARCH_PAGE).map(answers.workSummary),
      hasMore: page * SEARCH_PAGE < found.length,
    });
  });

  return {
    seed({ topicsWithoutPreviews = [] }) {
      withoutPreviews = topicsWithoutPreviews;
    },
  };
};

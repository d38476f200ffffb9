import { z } from 'zod';

import { seededRandom } from '../art/random';
import { ok, readBody, readQuery, signedIn } from '../core/answers';
import type { Feature, Toolkit } from '../core/feature';
import { pageByCursor } from '../core/paging';
import type { Person } from '../core/people';
import { bilingual, bilingualLines, wordingFor } from '../core/wording';
import type { Comment, Post } from '../gallery/records';
import { createGallery } from '../gallery/store';
import { COMMENTS, REPLIES } from '../gallery/texts';

type Category =
  | 'ORDER'
  | 'LOGISTICS'
  | 'VERIFICATION'
  | 'WITHDRAW'
  | 'MARKETING'
  | 'ANNOUNCEMENT'
  | 'COMMUNITY'
  | 'GENERATION';

type Message = {
  id: string;
  type: string;
  category: Category;
  title: string;
  body: string;
  /** Where a tap leads, as a path of the web site. */
  link: string | null;
  imageUrl?: string | null;
  actorId?: string;
  taskId?: string;
  workId?: string;
  taskErrorCode?: string;
  readAt: string | null;
  createdAt: string;
};

type Details = Partial<Omit<Message, 'id' | 'type'>> & { actor?: Person };

/** Category and title of each kind. Behind the name of an actor, the title goes on as a sentence. */
const SOCIAL_KINDS = {
  'gallery.post.liked': ['COMMUNITY', bilingual('赞了你的帖子', 'liked your post')],
  'gallery.work.liked': ['COMMUNITY', bilingual('赞了你的作品', 'liked your work')],
  'gallery.work.commented': ['COMMUNITY', bilingual('评论了你', 'commented')],
  'gallery.comment.replied': ['COMMUNITY', bilingual('回复了你', 'replied to you')],
  'gallery.post.reblogged': ['COMMUNITY', bilingual('转发了你的帖子', 'reposted your post')],
  'gallery.user.followed': ['COMMUNITY', bilingual('关注了你', 'follows you')],
} satisfies Record<string, [Category, string]>;
const KINDS = {
  ...SOCIAL_KINDS,
  'gallery.task.succeeded': ['GENERATION', bilingual('作品做好了', 'Your work is ready')],
  'gallery.task.failed': ['GENERATION', bilingual('这次没有做出来', 'This one did not work out')],
  'order.paid': ['ORDER', bilingual('支付成功', 'Payment successful')],
  'order.refunded': ['ORDER', bilingual('退款已到账', 'Refund received')],
  'logistics.shipped': ['LOGISTICS', bilingual('包裹已发出', 'Your package is on its way')],
  'verification.passed': ['VERIFICATION', bilingual('实名认证已通过', 'Identity confirmed')],
  'product.sold': ['ORDER', bilingual('你的商品卖出了', 'You made a sale')],
  'earning.settled': ['WITHDRAW', bilingual('收益可以提现了', 'Earnings to withdraw')],
  'creator.task-completed': [
    'VERIFICATION',
    bilingual('创作者任务完成了', 'Your creator task is done'),
  ],
  'creator.verified': ['VERIFICATION', bilingual('你已成为创作者', 'You are a creator now')],
  'withdrawal.paid': ['WITHDRAW', bilingual('提现已到账', 'Withdrawal received')],
  'withdrawal.rejected': ['WITHDRAW', bilingual('提现没有通过审核', 'Withdrawal not approved')],
  'withdrawal.failed': ['WITHDRAW', bilingual('提现打款失败', "Withdrawal couldn't be paid")],
  'campaign.started': ['MARKETING', bilingual('新活动', 'New event')],
  'announcement.published': ['ANNOUNCEMENT', bilingual('公告', 'News')],
} satisfies Record<string, [Category, string]>;
type Kind = keyof typeof KINDS;

bilingualLines(`
  结算时输入 INK10，全场九折 = Enter INK10 at checkout for 10% off everything
  周三凌晨维护 = Maintenance on Wednesday
  两点到四点不能生成和下单 = No generating or ordering from 2 to 4 a.m.
`);

/** What people are told. Any feature may tell them something. */
export function createInbox(toolkit: Toolkit) {
  const { people } = toolkit;
  const openedAt = Date.now();
  const boxes = new Map<string, Message[]>();
  let lastId = 0;
  /** Newest first. */
  const boxOf = (personId: string) => boxes.get(personId) ?? boxes.set(personId, []).get(personId)!;

  function tell(personId: string, type: Kind, { actor, ...details }: Details = {}): void {
    if (actor?.id === personId) return;
    const [category, title] = KINDS[type];
    const box = boxOf(personId);
    const createdAt = details.createdAt ?? new Date().toISOString();
    const isOld = Date.parse(createdAt) < openedAt - READ_AFTER_MS;
    box.push({
      id: `message-${(lastId += 1)}`,
      type,
      category,
      title,
      body: '',
      link: null,
      actorId: actor?.id,
      readAt: isOld ? createdAt : null,
      createdAt,
      ...details,
    });
    box.sort((one, other) => other.createdAt.localeCompare(one.createdAt));
  }

  const linxi = people.byUsername('linxi');
  if (linxi) fill(toolkit, linxi, tell);
  return { tell, boxOf };
}

/** What was told so long before the start has been read. */
const READ_AFTER_MS = 5 * 3_600_000;

/** What everybody was told. */
const NEWS: [daysAgo: number, type: Kind, details: Details][] = [
  [
    0.2,
    'campaign.started',
    { title: '把夏天穿在身上', body: '结算时输入 INK10，全场九折', link: '/' },
  ],
  [11, 'announcement.published', { title: '周三凌晨维护', body: '两点到四点不能生成和下单' }],
];
const SOCIAL_COUNT = 35;

/** Two months of messages. Those about works, orders and money come from where these are kept. */
function fill(
  toolkit: Toolkit,
  owner: Person,
  tell: (id: string, type: Kind, details: Details) => void,
) {
  const { members, crowd, posts, works, followers, newId } = toolkit.shared(createGallery);
  const random = seededRandom('inbox');
  const actors = [...members, ...crowd].filter(({ id }) => id !== owner.id);
  const theirFollowers = followers(owner.id).flatMap((id) => toolkit.people.byId(id) ?? []);
  const mine = [...posts.values()].filter(({ authorId }) => authorId === owner.id);
  const social = Object.keys(SOCIAL_KINDS) as (keyof typeof SOCIAL_KINDS)[];
  const timeOf = (hoursAgo: number) => Date.now() - hoursAgo * 3_600_000;
  const addComment = (post: Post, said: Pick<Comment, 'authorId' | 'content' | 'createdAt'>) => {
    const comment: Comment = { id: newId('comment'), likedBy: new Set(), ...said };
    post.comments.push(comment);
    return comment;
  };
  for (const [daysAgo, type, details] of NEWS) {
    const createdAt = new Date(timeOf(daysAgo * 24)).toISOString();
    tell(owner.id, type, { ...details, createdAt });
  }
  for (let index = 0; index < SOCIAL_COUNT; index += 1) {
    const at = timeOf(0.2 + (index / SOCIAL_COUNT) ** 1.7 * 24 * 62);
    const type = random.pick(social);
    const isFollow = type === 'gallery.user.followed';
    const actor = isFollow ? random.deal(theirFollowers) : random.pick(actors);
    const known = mine.filter((post) => post.createdAt < at);
    const post = known.length && !isFollow ? random.pick(known) : undefined;
    const says = type.endsWith('commented') || type.endsWith('replied');
    const body = says ? random.pick(COMMENTS) : post?.title || post?.content || '';
    // Whoever follows the notice finds what it tells of.
    if (post && says) {
      const comment = addComment(post, { authorId: actor.id, content: body, createdAt: at });
      if (type.endsWith('replied')) {
        const own = { authorId: owner.id, content: random.pick(REPLIES), createdAt: at - 60_000 };
        comment.parentId = addComment(post, own).id;
      }
    }
    if (post && type.endsWith('liked')) post.likedBy.add(actor.id);
    const picture = post?.images[0]?.url ?? works.get(post?.workIds[0] ?? '')?.picture.url;
    tell(owner.id, type, {
      actor,
      body,
      link: post ? `/post/${post.id}` : null,
      imageUrl: picture ?? null,
      createdAt: new Date(at).toISOString(),
    });
  }
}

const tabSchema = z.object({ tab: z.enum(['all', 'interaction', 'system']).default('all') });

export const inbox: Feature<{
  messages: (Details & { to: string; from?: string; type: Kind })[];
}> = (toolkit) => {
  const { api, people } = toolkit;
  const { tell, boxOf } = toolkit.shared(createInbox);

  const inTab = (personId: string, tab: string) =>
    boxOf(personId).filter(
      ({ category }) => tab === 'all' || (category === 'COMMUNITY') === (tab === 'interaction'),
    );
  const unread = (messages: Message[]) => messages.filter(({ readAt }) => !readAt).length;

  api.get('/inbox', (call) => {
    const { id } = signedIn(call);
    const { items, nextCursor } = pageByCursor(call, inTab(id, readQuery(call, tabSchema).tab));
    const wording = wordingFor(call);
    const messages = items.map((message) => {
      if (!message.actorId) return message;
      const { name, username, image } = people.card(message.actorId);
      return {
        ...message,
        title: `${wording(name)} ${wording(message.title)}`,
        link: message.link ?? `/u/${username}`,
        actorName: name,
        actorUsername: username,
        avatarUrl: image,
      };
    });
    return ok({ messages, nextCursor });
  });
  api.get('/inbox/unread-count', (call) =>
    ok(unread(inTab(signedIn(call).id, readQuery(call, tabSchema).tab))),
  );
  api.post('/inbox/read', async (call) => {
    const box = boxOf(signedIn(call).id);
    const { ids } = await readBody(call, z.object({ ids: z.array(z.string()).optional() }));
    for (const message of box) {
      if (!ids || ids.includes(message.id)) message.readAt ??= new Date().toISOString();
    }
    return ok({ unreadCount: unread(box) });
  });

  return {
    seed({ messages }) {
      for (const { to, from, type, ...details } of messages) {
        tell(people.named(to).id, type, {
          ...details,
          actor: from ? people.named(from) : undefined,
        });
      }
    },
  };
};

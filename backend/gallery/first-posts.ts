import { STYLE_NAMES, type Art, type StyleName } from '../art/artwork';
import type { ClothColour, Product, Shot } from '../art/garments';
import { artPicture, productPicture } from '../art/pictures';
import { THINGS, TREATS } from '../art/styles/things';
import { seededRandom, type Random } from '../art/random';
import type { Person } from '../core/people';
import { bilingual, bilingualLines, inEnglish } from '../core/wording';
import type { Comment, GalleryRecords, Post, Work } from './records';
import { SUBJECTS } from './subjects';
import {
  COMMENTS,
  COMMUNITIES,
  MUSINGS,
  PRODUCT_NOTES,
  REBLOGS,
  REPLIES,
  WORK_NOTES,
} from './texts';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** Some come up more often than others. */
const LIKED_STYLES: StyleName[] = [
  ...STYLE_NAMES,
  ...(['mascot', 'mascot', 'mascot', 'poster', 'bouquet', 'koi', 'thing'] as const),
];
const RATIOS = [4 / 3, 4 / 3, 5 / 4, 1, 1, 3 / 2, 3 / 4];
const isEnglish = ({ name }: Person) => /^[\w ]+$/.test(name);
const isChinese = (person: Person) => !isEnglish(person);
/** Some write English for all their readers. */
const inWordsOf = (author: Person, text: string) => (isEnglish(author) ? inEnglish(text) : text);

/** Two years of a small community, busier towards today. */
export function addFirstPosts(store: GalleryRecords): void {
  const random = seededRandom('gallery');
  const { members } = store;
  const now = Date.now();
  // Musings are what people wrote last, so their category begins with posts that show nothing.
  MUSINGS.forEach((content, index) => {
    const post = store.addPost({
      authorId: random.pick(members.filter(isChinese)).id,
      communityId: 'night',
      content,
      tags: ['碎碎念'],
      createdAt: now - (index + 1) * 5 * HOUR - random.between(0, 3 * HOUR),
    });
    warm(store, random, post, 0.3);
  });
  const COUNT = 360;
  for (let index = 0; index < COUNT; index += 1) {
    const createdAt = now - 20 * MINUTE - (index / COUNT) ** 1.8 * 500 * DAY;
    const author = random.pick(members);
    const makePost = random.chance(0.7) ? workPost : productPost;
    warm(store, random, makePost(store, random, author, createdAt, index), 1);
  }
  // A picture and its reblog stand far apart, so no screen shows it twice.
  const sources = [...store.posts.values()].filter(
    ({ workIds, createdAt }) => workIds.length && createdAt < now - 90 * DAY,
  );
  for (let index = 0; index < 36; index += 1) {
    const post = reblog(store, random, random.pick(sources), index);
    warm(store, random, post, 0.4);
  }
  const [newest] = [...store.posts.values()].filter(({ communityId }) => communityId === 'pets');
  if (newest) {
    newest.pinned = true;
    discuss(store, newest);
  }
  const linxi = members.find(({ username }) => username === 'linxi');
  if (linxi) addUnpublished(store, linxi);
  const parvelo = members.find(({ username }) => username === 'parvelo')!;
  // Where people only write or show what they wear, these works stand for the community.
  for (const [communityId, title, picture] of FIRST_WORKS) {
    const shown = { authorId: parvelo.id, communityId, title, createdAt: now - 120 * DAY };
    const work = store.addWork({
      ...shown,
      picture,
      status: 'PUBLISHED',
      publishedAt: shown.createdAt,
    });
    warm(store, random, store.addPost({ ...shown, workIds: [work.id] }), 0.4);
  }
  for (const [index, content] of ANNOUNCEMENTS.entries()) {
    const picture = index
      ? []
      : [productPicture({ product: 'tote', colour: 'sand' }, { style: 'badge', seed: 5 })];
    store.addPost({
      authorId: parvelo.id,
      communityId: 'news',
      content,
      images: picture,
      tags: ['公告'],
      commentsEnabled: index > 0,
      createdAt: now - (index * 9 + 1) * DAY,
    });
  }
}

const FIRST_WORKS = [
  [
    'outfits',
    bilingual('第一件样衣', 'The first sample'),
    productPicture({ product: 'tee', colour: 'white', shot: 'worn' }, { style: 'fruit', seed: 3 }),
  ],
  [
    'outfits',
    bilingual('降温那天的卫衣', 'A hoodie for the first cold day'),
    productPicture(
      { product: 'hoodie', colour: 'grey', shot: 'worn' },
      { style: 'mascot', seed: 'cat' },
    ),
  ],
  [
    'outfits',
    bilingual('工位上的马克杯', 'The mug on my desk'),
    productPicture({ product: 'mug', colour: 'white' }, { style: 'smiley', seed: 4 }),
  ],
  [
    'outfits',
    bilingual('晨跑的帽子', 'A cap for morning runs'),
    productPicture({ product: 'cap', colour: 'moss' }, { style: 'badge', seed: 2 }),
  ],
  [
    'outfits',
    bilingual('给旧沙发换个心情', 'Cheering up an old sofa'),
    productPicture({ product: 'cushion', colour: 'sky' }, { style: 'fruit', seed: 'watermelon' }),
  ],
  ['night', '哪一扇是你的窗', artPicture({ style: 'city', seed: 'night' }, 1)],
  [
    'night',
    bilingual('这杯奶茶算夜宵', 'This milk tea counts as dinner'),
    artPicture({ style: 'thing', seed: 'boba-4' }, 1),
  ],
  [
    'news',
    bilingual('沙色帆布包', 'The sand-colored tote'),
    productPicture({ product: 'tote', colour: 'sand' }, { style: 'badge', seed: 5 }),
  ],
] as const;
const ANNOUNCEMENTS = bilingualLines(`
  新到沙色帆布包，布更厚，印面更大。已有的设计会自动适配。 = New: a tote in sand, with thicker cloth and a larger print. Your designs will fit it.
  周三凌晨两点到四点维护，期间不能生成和下单。 = Maintenance on Wednesday, 2 to 4 a.m. No generating or ordering meanwhile.
  打样满三件免运费，到月底为止。 = Free delivery for three samples or more, until the end of the month.
`);

function workPost(
  store: GalleryRecords,
  random: Random,
  author: Person,
  createdAt: number,
  index: number,
) {
  const style = random.deal(LIKED_STYLES);
  const subject = SUBJECTS[style];
  // Of all animals, cats are drawn most.
  const kinds = style === 'thing' ? KINDS : style === 'mascot' && index % 2 ? ['cat'] : [];
  const kind = kinds[index % kinds.length];
  const tags = [subject.category, ...subject.tags.slice(0, random.whole(1, 2))].filter(
    // Nobody files a radio under food, or a cake under antiques.
    (tag) => !kind || tag !== (TREATS.includes(kind) ? '复古' : '美食'),
  );
  if (random.chance(0.1) && createdAt < Date.now() - 8 * DAY) tags.push('碎碎念');
  const title = random.deal(subject.titles);
  const communityId = communityOf(tags);
  const workIds = Array.from({ length: random.pick([1, 1, 1, 2, 3]) }, (_, number) => {
    const ownTitle = number
      ? bilingual(`${title}（${'一二三'[number]}）`, `${inEnglish(title)}, no. ${number + 1}`)
      : title;
    const ratio = random.pick(RATIOS);
    const art: Art = { style, seed: `${kind ?? ''}${index}${'abc'[number]}` };
    const picture = artPicture(art, ratio);
    return store.addWork({
      authorId: author.id,
      title: inWordsOf(author, ownTitle),
      picture,
      style,
      tags,
      // Here and there one was taken down since, and its post shows the others.
      status: random.chance(0.03) ? 'ARCHIVED' : 'PUBLISHED',
      communityId,
      createdAt: createdAt - HOUR,
      publishedAt: createdAt,
      templateId: random.chance(0.7) ? `style-${style}` : null,
      prompt: random.chance(0.5) ? title : null,
    }).id;
  });
  const hasTitle = random.chance(0.85);
  const content = random.chance(0.8) ? inWordsOf(author, random.deal(WORK_NOTES)) : '';
  return store.addPost({
    authorId: author.id,
    communityId,
    // Every post says something.
    title: hasTitle || !content ? inWordsOf(author, title) : null,
    content,
    workIds,
    tags,
    createdAt,
  });
}

const KINDS = Object.keys(THINGS);

const PRODUCTS: Product[] = [
  'tee',
  'tee',
  'hoodie',
  'tote',
  'tote',
  'mug',
  'cushion',
  'cushion',
  'cap',
];
const COLOURS: ClothColour[] = [
  'white',
  'white',
  'black',
  'sand',
  'grey',
  'navy',
  'moss',
  'rose',
  'sky',
  'brick',
];

/** Somebody shows what arrived. */
function productPost(
  store: GalleryRecords,
  random: Random,
  author: Person,
  createdAt: number,
  index: number,
) {
  const product = random.pick(PRODUCTS);
  const colour = random.pick(COLOURS);
  const style = random.pick(STYLE_NAMES);
  const art: Art = { style, seed: index };
  const wearable = product === 'tee' || product === 'hoodie';
  const shots: Shot[] = wearable ? ['worn', 'flat', 'hanging'] : ['flat', 'hanging'];
  return store.addPost({
    authorId: author.id,
    communityId: 'outfits',
    content: inWordsOf(author, random.deal(PRODUCT_NOTES[product])),
    images: random
      .shuffled(shots)
      .slice(0, random.whole(1, 3))
      .map((shot) => productPicture({ product, colour, shot }, art)),
    tags: ['返图', SUBJECTS[style].category],
    createdAt,
  });
}

/** With pictures of its own, with its source, or with a source that is gone. */
function reblog(store: GalleryRecords, random: Random, root: Post, index: number) {
  const { id, authorId, title, content } = root;
  const form = index % 3;
  const ownPicture = { style: 'mascot', seed: index } as const;
  const others = store.members.filter((member) => isChinese(member) && member.id !== authorId);
  return store.addPost({
    authorId: random.pick(others).id,
    communityId: random.chance(0.6) ? root.communityId : null,
    content: random.pick(REBLOGS),
    images: form === 0 ? [productPicture({ product: 'tote', colour: 'white' }, ownPicture)] : [],
    source: { id: form === 1 ? 'post-0' : id, authorId, title, contentPreview: content },
    tags: root.tags,
    createdAt: Date.now() - random.between(6, 40) * DAY,
  });
}

/** Many comments under one post, and people who answer each other. */
function discuss({ members, crowd, newId }: GalleryRecords, post: Post): void {
  const random = seededRandom('discussion');
  const say = (content: string, authorId: string, hoursAgo: number, to: Partial<Comment> = {}) => {
    const createdAt = Date.now() - hoursAgo * HOUR;
    const comment = {
      id: newId('comment'),
      authorId,
      content,
      createdAt,
      likedBy: new Set<string>(),
    };
    post.comments.push({ ...comment, ...to });
    return comment;
  };
  for (let index = 0; index < 42; index += 1) {
    const age = index * 0.4;
    const { id: asker } = random.pick(crowd);
    const { id: parentId } = say(random.deal(COMMENTS), asker, age + 0.3);
    if (index % 6) continue;
    say(random.deal(REPLIES), post.authorId, age + 0.2, { parentId });
    const answer = { parentId, replyToUserId: post.authorId };
    say(random.deal(COMMENTS), random.pick(members).id, age + 0.1, answer);
  }
}

/** What became of works that their author wanted to publish, or did not yet. */
function addUnpublished({ addWork }: GalleryRecords, { id: authorId }: Person): void {
  const states: (Partial<Work> & { title: string; style: StyleName })[] = [
    { title: bilingual('夜班的猫', 'The night-shift cat'), style: 'mascot', status: 'PENDING' },
    {
      title: bilingual('城市海报', 'City poster'),
      style: 'poster',
      status: 'REJECTED',
      rejectReason: bilingual(
        '图里有别人的商标，去掉后再提交',
        "It shows somebody else's trademark. Take that out and submit it again.",
      ),
    },
    { title: bilingual('一束花', 'A bunch of flowers'), style: 'bouquet', status: 'REJECTED' },
    { title: bilingual('旧徽章', 'An old badge'), style: 'badge', status: 'ARCHIVED' },
    { title: bilingual('两条锦鲤', 'Two koi'), style: 'koi', status: 'DRAFT' },
  ];
  states.forEach(({ title, style, ...fields }, index) => {
    const { category, tags } = SUBJECTS[style];
    addWork({
      authorId,
      title,
      picture: artPicture({ style, seed: `unpublished${index}` }),
      style,
      tags: [category, ...tags],
      createdAt: Date.now() - (index + 6) * DAY,
      ...fields,
    });
  });
}

/** The community that is about the first tag that any is about. */
function communityOf(tags: string[]): string | null {
  const about = (tag: string) => COMMUNITIES.find((community) => community.tags.includes(tag))?.id;
  return tags.map(about).find(Boolean) ?? null;
}

/** Likes, saves and comments of a post, by people and by strangers. */
function warm(
  { members, crowd, followers, newId }: GalleryRecords,
  random: Random,
  post: Post,
  fame: number,
): void {
  const everybody = [...members, ...crowd];
  const likes = Math.floor(random.next() ** 2 * 6 * followers(post.authorId).length * fame);
  post.strangers = {
    likes,
    saves: Math.floor(likes * random.between(0.05, 0.3)),
    reblogs: Math.floor(likes * random.between(0, 0.06)),
  };
  for (let count = random.whole(0, 14); count > 0; count -= 1)
    post.likedBy.add(random.pick(everybody).id);
  const age = Date.now() - post.createdAt;
  for (let count = Math.floor(random.next() ** 2 * 9); count > 0; count -= 1) {
    const root: Comment = {
      id: newId('comment'),
      authorId: random.pick(everybody).id,
      content: random.pick(COMMENTS),
      createdAt: post.createdAt + random.next() ** 3 * age,
      likedBy: new Set(
        random
          .shuffled(crowd)
          .slice(0, Math.floor(random.next() ** 3 * 9))
          .map(({ id }) => id),
      ),
    };
    post.comments.push(root);
    if (random.chance(0.35)) {
      const createdAt = root.createdAt + random.next() * (Date.now() - root.createdAt);
      post.comments.push({
        id: newId('comment'),
        authorId: post.authorId,
        content: random.pick(REPLIES),
        parentId: root.id,
        createdAt,
        likedBy: new Set(),
      });
    }
  }
}

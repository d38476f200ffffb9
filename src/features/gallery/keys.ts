/*
 * Builds the cache keys of the gallery's queries, from the general to the particular, so that a
 * key without its last parts addresses a whole group. The builders call one another for their
 * beginnings, which keeps a group and its members in step. `placesOfPosts` and `placesOfFollows`
 * gather the groups that a change to posts or follows can make outdated. A new list that depends
 * on either has to begin with one of those groups or be added there.
 */
import { queryScopes } from '@/data/query-scopes';

export type FeedSort = 'hot' | 'latest' | 'following';
export type FollowDirection = 'followers' | 'following';
export type CreditQuoteInput = { scene: string; templateId: string; sourceWorkId?: string };

/**
 * Invalidating a shorter key refreshes all that begin with it. Keys hold the viewer's id where a
 * second account on this phone would otherwise read the first one's answer.
 */
export const galleryKeys = {
  all: ['gallery'] as const,

  feedAll: () => [...galleryKeys.all, 'feed'] as const,
  // Keys are matched part by part, and an object matches one that holds the same fields and more.
  // So `{ sort: 'following' }` reaches the feeds of every scope with that sort, which
  // `placesOfFollows` relies on.
  feed: (sort: FeedSort) => [...galleryKeys.feedAll(), { sort }] as const,
  scopedFeed: (scope: string, sort: FeedSort) =>
    [...galleryKeys.feedAll(), { sort, scope }] as const,
  categories: () => [...galleryKeys.all, 'categories'] as const,
  tags: () => [...galleryKeys.all, 'tags'] as const,
  hotTags: (limit: number) => [...galleryKeys.tags(), 'hot', { limit }] as const,
  catalogs: () => [...galleryKeys.all, 'catalog'] as const,
  catalog: (works: string) => [...galleryKeys.catalogs(), { works }] as const,

  // Covers the lists as well as the details and their items. Home features have a root of their
  // own, since 'home-features' is a different part and not a longer 'features'; whoever refreshes
  // both must name both.
  featuresAll: () => [...galleryKeys.all, 'features'] as const,
  features: (limit: number) => [...galleryKeys.featuresAll(), { limit }] as const,
  homeFeaturesAll: () => [...galleryKeys.all, 'home-features'] as const,
  homeFeatures: (limit: number) => [...galleryKeys.homeFeaturesAll(), { limit }] as const,
  featureDetails: () => [...galleryKeys.featuresAll(), 'detail'] as const,
  feature: (key: string) => [...galleryKeys.featureDetails(), key] as const,
  // Begins with the feature's own key, so refreshing feature `workday` refreshes its pages of
  // items too.
  featureItems: (key: string, limit: number) =>
    [...galleryKeys.feature(key), 'items', { limit }] as const,

  templates: () => [...galleryKeys.all, 'templates'] as const,
  // An omitted `styleFamily` becomes null, so leaving it out and passing null give one entry
  // instead of two.
  publicTemplates: (kind: string, limit: number, styleFamily?: string | null) =>
    [
      ...galleryKeys.templates(),
      'list',
      { kind, limit, styleFamily: styleFamily ?? null },
    ] as const,
  styleFamilies: () => [...galleryKeys.templates(), 'style-families'] as const,
  popularTemplates: () => [...galleryKeys.templates(), 'popular'] as const,
  popularTemplateRankings: () => [...galleryKeys.templates(), 'popular-rankings'] as const,
  matchedTemplates: (assetId: string, limit: number) =>
    [...galleryKeys.templates(), 'matched', 'batches', { assetId, limit }] as const,
  // The entry that `cacheGalleryTemplates` fills in advance. The part 'detail' keeps an id such as
  // "popular" from meeting the list of that name.
  template: (id: string) => [...galleryKeys.templates(), 'detail', id] as const,

  works: () => [...galleryKeys.all, 'works'] as const,
  // Below `works`, so refreshing works refreshes searches too, while `placesOfPosts` names just
  // the searches and leaves the details of works alone.
  workSearches: () => [...galleryKeys.works(), 'search'] as const,
  workSearch: (q: string) => [...galleryKeys.workSearches(), { q }] as const,
  work: (id: string) => [...galleryKeys.works(), 'detail', id] as const,

  posts: () => [...galleryKeys.all, 'posts'] as const,
  postDetails: () => [...galleryKeys.posts(), 'detail'] as const,
  post: (id: string) => [...galleryKeys.postDetails(), id] as const,
  /**
   * `commentsBeside` takes each of these lists for one that begins with the newest comment. By one in
   * another order, it could miss a reply whose answer was lost, which would then be made twice.
   */
  postCommentsAll: (id: string) => [...galleryKeys.post(id), 'comments'] as const,
  postComments: (id: string, pageSize: number) =>
    [...galleryKeys.postCommentsAll(id), { pageSize }] as const,
  // A part of its own, so refreshing `postCommentsAll` does not reach it; the post's key or a
  // shorter one does.
  postCommentsBeside: (id: string) => [...galleryKeys.post(id), 'comments-beside'] as const,
  // Stands below `posts`, unlike `communityPostsAll`. Refreshing `posts` thus reaches the tag
  // feeds, but the posts of communities need their own key.
  tagFeeds: () => [...galleryKeys.posts(), 'tag'] as const,
  tagFeed: (name: string) => [...galleryKeys.tagFeeds(), name] as const,
  communityPostsAll: () => [...galleryKeys.all, 'community-posts'] as const,
  communityPosts: (communityId: string, pageSize: number) =>
    [...galleryKeys.communityPostsAll(), { communityId, pageSize }] as const,

  follows: () => [...galleryKeys.all, 'follows'] as const,
  followCounts: (userId: string) => [...galleryKeys.follows(), 'counts', userId] as const,
  followStateAll: (viewerId: string) => [...galleryKeys.follows(), 'state', viewerId] as const,
  // Sorted, so the same people in another order share one entry: b, a and a, b both give "a,b".
  // The copy matters, as `sort` would reorder the caller's array.
  followState: (viewerId: string, ids: string[]) =>
    [...galleryKeys.followStateAll(viewerId), { ids: [...ids].sort().join(',') }] as const,

  users: () => [...galleryKeys.all, 'users'] as const,
  // The root lies in `queryScopes`, so whether `users` covers the profiles is decided there.
  userProfiles: () => queryScopes.galleryUserProfiles,
  userProfile: (username: string) => [...galleryKeys.userProfiles(), username] as const,
  userWorks: (username: string) => [...galleryKeys.userProfile(username), 'works'] as const,
  userPostLists: () => [...galleryKeys.users(), 'post-lists'] as const,
  userPosts: (username: string) => [...galleryKeys.userPostLists(), username] as const,
  userFollowLists: () => [...galleryKeys.users(), 'follow-lists'] as const,
  userFollows: (username: string, direction: FollowDirection) =>
    [...galleryKeys.userFollowLists(), username, direction] as const,

  inbox: () => queryScopes.inbox,
  // The viewer comes before the tab, so this reaches all tabs of one account and none of another.
  // Marking messages as read depends on that.
  inboxMessagesAll: (viewerId: string) => [...galleryKeys.inbox(), 'messages', viewerId] as const,
  inboxMessages: (viewerId: string, tab: string) =>
    [...galleryKeys.inboxMessagesAll(viewerId), tab] as const,
  inboxUnreadAll: (viewerId: string) => [...galleryKeys.inbox(), 'unread', viewerId] as const,
  inboxUnread: (viewerId: string, tab: string) =>
    [...galleryKeys.inboxUnreadAll(viewerId), tab] as const,

  tasks: () => [...galleryKeys.all, 'tasks'] as const,
  task: (id: string) => [...galleryKeys.tasks(), 'detail', id] as const,
  credits: () => [...galleryKeys.all, 'credits'] as const,
  creditBalance: (viewerId: string) => [...galleryKeys.credits(), 'balance', viewerId] as const,
  creditQuotes: () => [...galleryKeys.credits(), 'quotes'] as const,
  // Without `input` the last part is still there, as undefined. Such a key is an entry of its own
  // and does not reach the viewer's other quotes; `creditQuotes` does.
  creditQuote: (viewerId: string, input?: CreditQuoteInput) =>
    [...galleryKeys.creditQuotes(), viewerId, input] as const,

  me: () => [...galleryKeys.all, 'me'] as const,
  categoryOrder: (viewerId: string) => [...galleryKeys.me(), 'category-order', viewerId] as const,
  publications: () => [...galleryKeys.me(), 'publications'] as const,
  likedPostsAll: () => [...galleryKeys.me(), 'liked-posts'] as const,
  likedPosts: (pageSize: number) => [...galleryKeys.likedPostsAll(), { pageSize }] as const,
  savedPostsAll: () => [...galleryKeys.me(), 'saved-posts'] as const,
  savedPosts: (pageSize: number) => [...galleryKeys.savedPostsAll(), { pageSize }] as const,
  following: () => [...galleryKeys.me(), 'following'] as const,
  followers: () => [...galleryKeys.me(), 'followers'] as const,
  drafts: () => [...galleryKeys.me(), 'drafts'] as const,
  draft: (id: string) => [...galleryKeys.drafts(), 'detail', id] as const,
  // Lies outside `me`, so refreshing `me` leaves the assets alone.
  userAssetsAll: () => [...galleryKeys.all, 'user-assets'] as const,
  userAssets: (limit: number) => [...galleryKeys.userAssetsAll(), { limit }] as const,
};

/** Whatever lists posts or counts them, or shows works because posts do. */
export const placesOfPosts = () => [
  galleryKeys.feedAll(),
  galleryKeys.tagFeeds(),
  galleryKeys.communityPostsAll(),
  galleryKeys.catalogs(),
  galleryKeys.featuresAll(),
  galleryKeys.homeFeaturesAll(),
  galleryKeys.workSearches(),
  galleryKeys.likedPostsAll(),
  galleryKeys.savedPostsAll(),
  galleryKeys.publications(),
  galleryKeys.drafts(),
  galleryKeys.users(),
];

/** Whatever depends on who follows whom. */
export const placesOfFollows = () => [
  galleryKeys.follows(),
  galleryKeys.following(),
  // Its rows tell how many followers each of these people has.
  galleryKeys.followers(),
  galleryKeys.userFollowLists(),
  galleryKeys.feed('following'),
];

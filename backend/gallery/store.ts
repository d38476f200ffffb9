/*
 * Keeps the works and posts of the gallery in two maps and hands out the functions that add to
 * them. addWork and addPost fill in defaults, store the record under its id and return that same
 * object, so a later change to it shows in the map too. Their ids come from one counter, which the
 * tasks use as well through newId. The community and the follows are fetched first, and the first
 * posts are added last, through the finished store.
 */
import type { Toolkit } from '../core/feature';
import { addFirstPosts } from './first-posts';
import { createFollows } from './follows';
import { createCommunity } from './members';
import type { GalleryRecords, Post, Work } from './records';

/** Everything that people published, made anew from the same seed at each start. */
export function createGallery({ shared }: Toolkit) {
  const { members, crowd } = shared(createCommunity);
  const { followers } = shared(createFollows);
  const works = new Map<string, Work>();
  const posts = new Map<string, Post>();
  let lastId = 0;
  // One count serves every kind, so numbers are not consecutive within a kind: work-1 may be
  // followed by post-2.
  const newId = (kind: string) => `${kind}-${(lastId += 1)}`;

  const addWork: GalleryRecords['addWork'] = (fields) => {
    const work: Work = {
      id: newId('work'),
      tags: [],
      status: 'DRAFT',
      rejectReason: null,
      draftPostId: null,
      sourceTaskId: null,
      templateId: null,
      prompt: null,
      communityId: null,
      commentsEnabled: true,
      createdAt: Date.now(),
      publishedAt: null,
      ...fields,
    };
    // The given fields were spread last, so an id among them replaces the generated one and
    // becomes the key.
    works.set(work.id, work);
    return work;
  };

  const addPost: GalleryRecords['addPost'] = (fields) => {
    const post: Post = {
      id: newId('post'),
      communityId: null,
      title: null,
      content: '',
      images: [],
      workIds: [],
      source: null,
      tags: [],
      status: 'PUBLISHED',
      pinned: false,
      commentsEnabled: true,
      createdAt: Date.now(),
      comments: [],
      likedBy: new Set(),
      savedBy: new Set(),
      strangers: { likes: 0, saves: 0, reblogs: 0 },
      ...fields,
    };
    posts.set(post.id, post);
    return post;
  };

  /** Newest first. */
  const published = () =>
    [...posts.values()]
      .filter(({ status }) => status === 'PUBLISHED')
      .sort((one, other) => other.createdAt - one.createdAt);

  const store = { works, posts, members, crowd, followers, newId, addWork, addPost, published };
  addFirstPosts(store);
  return store;
}

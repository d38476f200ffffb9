import { z } from 'zod';

import { ok, readBody, signedIn, type Call } from '../core/answers';
import type { Feature } from '../core/feature';
import { pageByCursor } from '../core/paging';
import { Refusal } from '../core/refusal';
import { createAnswers, withoutHost } from './answers';
import { createInbox } from '../notifications/inbox';
import type { Comment, Post } from './records';
import { checkWords, hashtags, isOpenToPosts } from './rules';
import { createGallery } from './store';

const picture = z.object({
  url: z.string().transform(withoutHost),
  width: z.number().positive(),
  height: z.number().positive(),
});
const newPost = z.object({
  communityId: z.string().min(1),
  content: z.string().trim().min(1).max(5000),
  images: z.array(picture).max(9).default([]),
  status: z.enum(['PUBLISHED', 'DRAFT']).default('PUBLISHED'),
});
const newComment = z.object({
  content: z.string().trim().min(1).max(1000),
  parentId: z.string().optional(),
  replyToUserId: z.string().optional(),
});

type Seed = {
  /** Takes away what the community wrote. */
  clear?: boolean;
  /** Posts by handle of their author; what is missing stays at its usual value. */
  posts?: (Partial<Omit<Post, 'authorId' | 'likedBy' | 'savedBy'>> & { author: string })[];
  /** Copies of older posts, for long lists. */
  copies?: number;
  /** Comments by handle of their author, the newest last, each as often as it says. */
  comments?: {
    post: string;
    author: string;
    content: string;
    id?: string;
    parentId?: string;
    /** The handle of the person whose answer this one answers. */
    replyTo?: string;
    times?: number;
  }[];
};

export const galleryPosts: Feature<Seed> = (toolkit) => {
  const { api, people } = toolkit;
  const { posts, works, addPost, newId, published } = toolkit.shared(createGallery);
  const answers = toolkit.shared(createAnswers);
  const inbox = toolkit.shared(createInbox);

  /** Taken down, a post is gone for everybody, its author included. */
  const find = (call: Call): Post => {
    const post = posts.get(call.req.param('id') ?? '');
    if (post?.status !== 'PUBLISHED') throw new Refusal('NOT_FOUND');
    return post;
  };
  const about = (post: Post) => {
    const url = post.images[0]?.url ?? works.get(post.workIds[0] ?? '')?.picture.url;
    return { link: `/post/${post.id}`, imageUrl: url ?? null, body: post.title ?? post.content };
  };

  api.get('/gallery/posts/:id', (call) => ok(answers.post(find(call), call.var.viewer)));

  api.post('/gallery/posts', async (call) => {
    const viewer = signedIn(call);
    const { content, communityId, images, status } = await readBody(call, newPost);
    if (!isOpenToPosts(communityId)) throw new Refusal('INVALID_INPUT');
    checkWords(content);
    const tags = hashtags(content);
    const post = { authorId: viewer.id, communityId, content, images, status, tags };
    return ok(answers.post(addPost(post), viewer));
  });

  api.patch('/gallery/posts/:id', async (call) => {
    const viewer = signedIn(call);
    const post = find(call);
    const { status } = await readBody(call, z.object({ status: z.literal('DRAFT') }));
    if (post.authorId !== viewer.id) throw new Refusal('FORBIDDEN');
    post.status = status;
    for (const id of post.workIds) {
      const work = works.get(id);
      if (work?.status === 'PUBLISHED') Object.assign(work, { status: 'DRAFT', publishedAt: null });
    }
    return ok(answers.post(post, viewer));
  });

  for (const [name, flag] of [
    ['like', 'likedBy'],
    ['save', 'savedBy'],
  ] as const) {
    const set = (wanted: boolean) => (call: Call) => {
      const viewer = signedIn(call);
      const post = find(call);
      if (wanted && name === 'like' && !post.likedBy.has(viewer.id)) {
        inbox.tell(post.authorId, 'gallery.post.liked', { actor: viewer, ...about(post) });
      }
      if (wanted) post[flag].add(viewer.id);
      else post[flag].delete(viewer.id);
      const { likeCount, saveCount } = answers.post(post, viewer);
      return ok(
        name === 'like' ? { liked: wanted, likeCount } : { saved: wanted, savedCount: saveCount },
      );
    };
    api.put(`/gallery/posts/:id/${name}`, set(true));
    api.delete(`/gallery/posts/:id/${name}`, set(false));
  }

  api.post('/gallery/posts/:id/reblog', async (call) => {
    const viewer = signedIn(call);
    const reblogged = find(call);
    const { content } = await readBody(
      call,
      z.object({ content: z.string().max(5000).default('') }),
    );
    checkWords(content);
    // A reblog that only quotes passes its source on.
    const isQuote = reblogged.source && !reblogged.images.length && !reblogged.workIds.length;
    const root = (isQuote && posts.get(reblogged.source!.id)) || reblogged;
    const { id, authorId, title, content: contentPreview, tags, communityId } = root;
    const source = { id, authorId, title, contentPreview };
    if (root !== reblogged) reblogged.strangers.reblogs += 1;
    const post = addPost({ authorId: viewer.id, content, source, tags, communityId });
    inbox.tell(authorId, 'gallery.post.reblogged', { actor: viewer, ...about(root) });
    return ok(answers.post(post, viewer));
  });

  api.get('/gallery/posts/:id/comments', (call) => {
    const { comments } = find(call);
    const roots = comments.filter(({ parentId }) => !parentId);
    const { items, nextCursor } = pageByCursor(
      call,
      roots.sort((one, other) => other.createdAt - one.createdAt),
    );
    return ok({
      comments: items.map((root) => answers.comment(root, comments, call.var.viewer)),
      nextCursor,
    });
  });

  api.post('/gallery/posts/:id/comments', async (call) => {
    const viewer = signedIn(call);
    const post = find(call);
    const { content, parentId, replyToUserId } = await readBody(call, newComment);
    if (!post.commentsEnabled) throw new Refusal('FORBIDDEN');
    const parent = post.comments.find(({ id }) => id === parentId);
    if (parentId && (!parent || parent.parentId)) throw new Refusal('NOT_FOUND');
    if (replyToUserId && !people.byId(replyToUserId)) throw new Refusal('INVALID_PARAMS');
    checkWords(content);
    const comment: Comment = {
      id: newId('comment'),
      authorId: viewer.id,
      content,
      parentId,
      replyToUserId,
      createdAt: Date.now(),
      likedBy: new Set(),
    };
    post.comments.push(comment);
    const told = replyToUserId ?? parent?.authorId ?? post.authorId;
    const kind = parent ? 'gallery.comment.replied' : 'gallery.work.commented';
    inbox.tell(told, kind, { actor: viewer, ...about(post), body: content });
    return ok(answers.comment(comment, [], viewer));
  });

  const setCommentLike = (liked: boolean) => (call: Call) => {
    const viewer = signedIn(call);
    const comment = find(call).comments.find(({ id }) => id === call.req.param('commentId'));
    if (!comment) throw new Refusal('NOT_FOUND');
    if (liked) comment.likedBy.add(viewer.id);
    else comment.likedBy.delete(viewer.id);
    return ok({ liked, likeCount: comment.likedBy.size });
  };
  api.put('/gallery/posts/:id/comments/:commentId/like', setCommentLike(true));
  api.delete('/gallery/posts/:id/comments/:commentId/like', setCommentLike(false));

  return {
    seed({ clear, posts: wanted = [], copies = 0, comments = [] }) {
      const originals = published();
      if (clear) posts.clear();
      for (const { author, ...fields } of wanted)
        addPost({ authorId: people.named(author).id, ...fields });
      for (let index = 0; index < copies; index += 1) {
        const original = originals[index % originals.length]!;
        addPost({ ...original, id: newId('post'), createdAt: original.createdAt - index * 60_000 });
      }
      for (const { post, author, replyTo, times = 1, ...fields } of comments) {
        for (let index = 1; index <= times; index += 1) {
          const content = times > 1 ? `${fields.content} ${index}` : fields.content;
          posts.get(post)?.comments.push({
            id: newId('comment'),
            ...fields,
            content,
            authorId: people.named(author).id,
            replyToUserId: replyTo && people.named(replyTo).id,
            createdAt: Date.now() - (times - index) * 60_000,
            likedBy: new Set(),
          });
        }
      }
    },
  };
};

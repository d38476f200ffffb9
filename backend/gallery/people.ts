import { z } from 'zod';

import type { GalleryFollowUser } from '../../src/features/gallery/posts/schema';
import { type Call, ok, readBody, readQuery, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { pageByCursor } from '../core/paging';
import type { Person } from '../core/people';
import { Refusal } from '../core/refusal';
import { createInbox } from '../notifications/inbox';
import { createAnswers } from './answers';
import { createFollows } from './follows';
import { createGallery } from './store';

const follow = z.object({ targetUserId: z.string().min(1) });

/** Whom people follow from the start, by their handles. */
type Seed = { following: Record<string, string[]> };

export const galleryPeople: Feature<Seed> = (toolkit) => {
  const { api, people } = toolkit;
  const { works, posts, published } = toolkit.shared(createGallery);
  const answers = toolkit.shared(createAnswers);
  const follows = toolkit.shared(createFollows);
  const inbox = toolkit.shared(createInbox);

  const publishedWorks = (id: string) =>
    [...works.values()]
      .filter(({ authorId, status }) => authorId === id && status === 'PUBLISHED')
      .sort((one, other) => other.createdAt - one.createdAt);
  /** Also counted as their works: a person's page shows them under that name. */
  const postsOf = (id: string) => published().filter(({ authorId }) => authorId === id);

  const summary = (id: string): GalleryFollowUser => {
    const person = people.byId(id);
    return {
      ...people.card(id),
      displayUsername: person?.displayUsername,
      worksCount: postsOf(id).length,
      followersCount: follows.followers(id).length,
    };
  };

  api.get('/gallery/users/:username', (call) => {
    const person = people.named(call.req.param('username'));
    const theirs = postsOf(person.id);
    const { id, username, displayUsername, name, image, banner, description } = person;
    const { followersListVisible, followingListVisible } = person;
    return ok({
      id,
      username,
      displayUsername,
      name,
      image,
      banner,
      description: description ?? null,
      postsCount: theirs.length,
      worksCount: theirs.length,
      likesReceived: theirs.reduce(
        (sum, post) => sum + post.strangers.likes + post.likedBy.size,
        0,
      ),
      followersListVisible,
      followingListVisible,
    });
  });

  api.get('/gallery/users/:username/posts', (call) =>
    ok(answers.postPage(call, postsOf(people.named(call.req.param('username')).id))),
  );

  api.get('/gallery/users/:username/works', (call) => {
    const { id } = people.named(call.req.param('username'));
    const { items, nextCursor } = pageByCursor(call, publishedWorks(id));
    return ok({ items: items.map(answers.work), nextCursor });
  });

  const followPage = (call: Call, ids: string[]) => {
    const { items, nextCursor } = pageByCursor(call, ids);
    return ok({ items: items.map(summary), nextCursor });
  };
  const listOf = (person: Person, direction: 'followers' | 'following') =>
    follows[direction](person.id);

  api.get('/gallery/users/:username/follows', (call) => {
    const { direction } = readQuery(
      call,
      z.object({ direction: z.enum(['followers', 'following']) }),
    );
    const person = people.named(call.req.param('username'));
    const isVisible = person[`${direction}ListVisible`] || person === call.var.viewer;
    if (!isVisible) throw new Refusal('FORBIDDEN');
    return followPage(call, listOf(person, direction));
  });
  api.get('/gallery/me/followers', (call) => followPage(call, listOf(signedIn(call), 'followers')));
  api.get('/gallery/me/following', (call) => followPage(call, listOf(signedIn(call), 'following')));

  api.get('/gallery/follows/state', (call) => {
    const ids = readQuery(call, z.object({ ids: z.string() })).ids.split(',');
    if (ids.length > 200) throw new Refusal('INVALID_PARAMS');
    const followed = follows.of(signedIn(call).id);
    return ok(ids.filter((id) => followed.has(id)));
  });
  api.get('/gallery/follows/counts', (call) => {
    const { targetUserId } = readQuery(call, follow);
    return ok({
      followers: follows.followers(targetUserId).length,
      following: follows.of(targetUserId).size,
    });
  });

  const target = (call: Call, id: string) => {
    if (!people.byId(id)) throw new Refusal('NOT_FOUND');
    if (id === signedIn(call).id) throw new Refusal('INVALID_PARAMS');
    return id;
  };
  api.post('/gallery/follows', async (call) => {
    const viewer = signedIn(call);
    const id = target(call, (await readBody(call, follow)).targetUserId);
    if (!follows.of(viewer.id).has(id)) inbox.tell(id, 'gallery.user.followed', { actor: viewer });
    follows.of(viewer.id).add(id);
    return ok({ following: true });
  });
  api.delete('/gallery/follows/:id', (call) => {
    follows.of(signedIn(call).id).delete(target(call, call.req.param('id')));
    return ok({ following: false });
  });

  api.get('/gallery/me/publications', (call) => {
    const { id } = signedIn(call);
    const mine = [...works.values()].filter(({ authorId }) => authorId === id);
    return ok(mine.sort((one, other) => other.createdAt - one.createdAt).map(answers.work));
  });
  api.get('/gallery/me/liked-posts', (call) => {
    const { id } = signedIn(call);
    const liked = published().filter(({ likedBy }) => likedBy.has(id));
    return ok(answers.postPage(call, liked));
  });

  const draft = (call: Call) => {
    const found = posts.get(call.req.param('id') ?? '');
    if (found?.status !== 'DRAFT' || found.authorId !== signedIn(call).id)
      throw new Refusal('NOT_FOUND');
    return found;
  };
  api.get('/gallery/drafts', (call) => {
    const viewer = signedIn(call);
    const drafts = [...posts.values()].filter(
      ({ status, authorId }) => status === 'DRAFT' && authorId === viewer.id,
    );
    return ok(drafts.map((post) => answers.post(post, viewer)));
  });
  api.get('/gallery/drafts/:id', (call) => ok(answers.post(draft(call), call.var.viewer)));
  api.patch('/gallery/drafts/:id', async (call) => {
    const found = draft(call);
    const text = z.string().max(5000).optional();
    Object.assign(found, await readBody(call, z.object({ title: text, content: text })));
    return ok(answers.post(found, call.var.viewer));
  });
  api.delete('/gallery/drafts/:id', (call) => {
    posts.delete(draft(call).id);
    return ok();
  });

  return {
    seed({ following }) {
      for (const [username, targets] of Object.entries(following)) {
        const followed = follows.of(people.named(username).id);
        followed.clear();
        for (const target of targets) followed.add(people.named(target).id);
      }
    },
  };
};

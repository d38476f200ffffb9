import type { Page } from '@playwright/test';

import { button } from './support/find';
import { expect, journey } from './support/journey';

const thread = (page: Page, text: string) =>
  page.getByTestId(/^comment-thread-/).filter({ hasText: text });
const commentField = (page: Page) => page.getByRole('dialog').getByRole('textbox');
const wheel = async (page: Page, distance: number) => {
  await page.mouse.move(195, 400);
  await page.mouse.wheel(0, distance);
};

const note = { id: 'note', author: 'shuyao', content: 'Which margin do you leave?' };
const COMMENTS = 'GET /gallery/posts/:id/comments';
const SEND = 'POST /gallery/posts/:id/comments';

journey('a post opened from a list shows what the list has', async ({ page, backend }) => {
  await page.goto('/discover');
  const tile = page.getByTestId(/^public-post-masonry-card-/).first();
  await expect(tile).toBeVisible();
  const answer = await backend.holdNext('GET /gallery/posts/:id');
  // The second tap is not meant for the picture that comes up.
  await tile.dblclick();
  await expect(page.getByTestId('immersive-gallery')).toBeVisible();
  await expect(page.getByTestId('image-viewer-pages')).toHaveCount(0);
  await answer();
});

journey(
  'pictures are paged, and open full screen where the reader is',
  async ({ page, backend, touch }) => {
    const work = { author: 'shuyao', status: 'PUBLISHED', templateId: 'style-koi' } as const;
    await backend.seed({
      galleryWorks: { works: ['One', 'Two'].map((title) => ({ ...work, title, id: title })) },
      galleryPosts: { posts: [{ ...note, workIds: ['One', 'Two'] }] },
    });
    // The picture that was pressed in a list comes first, and names the page.
    await page.goto('/gallery/post/note?workId=Two');
    await expect(page.getByRole('heading', { name: 'Two' })).toBeVisible();
    await touch.drag({ x: 340, y: 300 }, { x: 60, y: 300 });
    await page.getByTestId('immersive-gallery-image-1').click();
    await expect(page.getByText('2 / 2')).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(page.getByText('2 / 2')).toBeHidden();
    await expect(page.getByTestId('immersive-gallery-image-1')).toBeInViewport();
    await button(page, 'Customize').click();
    await expect(page).toHaveURL(/^[^?]*\/login/);
  },
);

journey(
  'a guest who signs in to comment finds the comment written so far, and the place',
  async ({ page, backend }) => {
    const talk = { post: 'note', author: 'akin', content: 'Comment', times: 20 };
    await backend.seed({ galleryPosts: { posts: [note], comments: [talk] } });
    await page.goto('/gallery/post/note');
    const comment = page.getByTestId(/^comment-thread-/).nth(12);
    await comment.scrollIntoViewIfNeeded();
    await comment.getByRole('button', { name: 'Reply to Akin' }).click();
    await commentField(page).fill('Two fingers');
    await button(page, 'Send reply').click();
    await button(page, 'Sign in with phone').click();
    const answer = await backend.holdNext(COMMENTS);
    await button(page, 'Agree and Sign In').click();

    await expect(page).toHaveURL('/gallery/post/note');
    await expect(commentField(page)).toHaveValue('Two fingers');
    await expect(comment).toBeInViewport();
    await answer();
    await button(page, 'Send reply').click();
    await expect(page.getByText('Reply sent')).toBeVisible();
    await expect(comment.getByText('Two fingers')).toBeInViewport();
    await expect(page.getByRole('heading', { name: '21 comments' })).toBeAttached();
  },
);

journey(
  'an answer stands once, whatever becomes of the connection',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await backend.seed({
      galleryPosts: {
        posts: [note],
        comments: [
          { post: 'note', author: 'akin', content: 'None at all', id: 'root' },
          { post: 'note', author: 'kenji', content: 'Really?', id: 'reply', parentId: 'root' },
        ],
      },
    });
    await page.goto('/gallery/post/note');
    await button(page, /^Reply to Kenji/).click();
    await commentField(page).fill('  It works  ');
    await backend.loseTrackOfNext(SEND, COMMENTS);
    await button(page, 'Send reply').dblclick();
    await expect(page.getByText('Failed to send comment')).toBeVisible();
    await expect(commentField(page)).toHaveValue('  It works  ');
    await button(page, 'Send reply').click();
    await expect(page.getByText('Reply sent')).toBeVisible();
    await expect(commentField(page)).toBeHidden();

    await expect(thread(page, 'None at all')).toContainText(/@Kenji.* It works/);
    await expect(page.getByText('It works')).toHaveCount(1);
    await expect(page.getByRole('heading', { name: '3 comments' })).toBeVisible();
    const [call] = await backend.calls(SEND);
    expect(call?.body).toMatchObject({ content: 'It works', parentId: 'root' });
  },
);

journey('all comments can be reached, also past a failure', async ({ page, backend }) => {
  const many = { post: 'note', author: 'akin', content: 'Comment', times: 45 };
  await backend.seed({ galleryPosts: { posts: [note], comments: [many] } });
  await page.goto('/gallery/post/note');
  await expect(page.getByText('Comment 45', { exact: true })).toBeVisible();
  await backend.failNext(COMMENTS, { status: 500, times: 3 });
  await wheel(page, 20_000);
  await expect.poll(async () => (await backend.calls(COMMENTS)).length).toBe(4);
  await expect(page.getByText('Comment 45', { exact: true })).toBeAttached();
  await expect(async () => {
    await wheel(page, -60);
    await wheel(page, 20_000);
    await expect(page.getByText('Comment 1', { exact: true })).toBeAttached({ timeout: 1000 });
  }).toPass();
  await expect(thread(page, 'Comment')).toHaveCount(45);
});

journey('an own post is deleted once that is confirmed', async ({ page, backend, signedInAs }) => {
  await signedInAs('linxi');
  const own = { ...note, author: 'linxi', communityId: 'pets' };
  await backend.seed({ galleryPosts: { clear: true, posts: [own] } });
  await page.goto('/discover');
  await page.getByRole('tab', { name: 'Community' }).click();
  await page.getByTestId('discover-community-text-surface-note').click();
  const askToDelete = async () => {
    await button(page, 'More actions').click();
    await expect(button(page, 'Report')).toBeHidden();
    await button(page, 'Delete').click();
    await button(page, 'Delete').click();
  };
  await backend.failNext('PATCH /gallery/posts/:id', 500);
  await askToDelete();
  await expect(page.getByText("Couldn't delete this post")).toBeVisible();
  // Without an answer, the app asks once more.
  await backend.loseNextAnswer('PATCH /gallery/posts/:id');
  await askToDelete();
  await expect(page.getByText('Post deleted')).toBeVisible();
  await expect(page).toHaveURL('/discover');
  await expect(page.getByTestId('discover-community-text-surface-note')).toHaveCount(0);
});

journey(
  'a post that was deleted meanwhile leaves the screen that the user went to',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    const own = { ...note, author: 'linxi', communityId: 'pets' };
    await backend.seed({ galleryPosts: { clear: true, posts: [own] } });
    await page.goto('/');
    await page.getByRole('tab', { name: 'Discover' }).click();
    await page.getByRole('tab', { name: 'Community' }).click();
    await page.getByTestId('discover-community-text-surface-note').click();
    await button(page, 'More actions').click();
    await button(page, 'Delete').click();
    const answer = await backend.holdNext('PATCH /gallery/posts/:id');
    await button(page, 'Delete').click();
    await button(page, /^View creator/)
      .first()
      .click();
    await expect(page).toHaveURL('/gallery/author/linxi');
    await answer();
    await expect(page.getByText('Post deleted')).toBeVisible();
    await expect(page).toHaveURL('/gallery/author/linxi');
    await page.goBack();
    await expect(page).toHaveURL('/discover');
  },
);

journey(
  'comments can be liked and answered until the server switches that off',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    const talk = { post: 'note', author: 'akin', content: 'Comment', times: 20 };
    await backend.seed({
      galleryPosts: { posts: [{ ...note, tags: ['tote'] }], comments: [talk] },
    });
    await page.goto('/gallery/post/note');
    await expect(thread(page, 'Comment')).toHaveCount(20);
    await button(page, 'Comments').click();
    await expect(button(page, 'Comments')).not.toBeInViewport();
    await expect(page.getByRole('heading', { name: '20 comments' })).toBeInViewport();
    await button(page, 'Like this comment').first().click();
    const unlike = button(page, 'Unlike this comment');
    await expect(unlike).toBeEnabled();

    const refusal = { status: 403, code: 'SOCIAL_DISABLED' };
    await backend.failNext('DELETE /gallery/posts/:id/comments/:commentId/like', refusal);
    await unlike.click();
    await expect(page.getByText('Comments are paused for now')).toBeVisible();
    for (const name of ['Write a comment', 'Reply to Akin', 'Like this comment', 'Like'])
      await expect(button(page, name)).toHaveCount(0);
    await page.getByRole('link', { name: 'View tag tote' }).click();
    await expect(page).toHaveURL('/gallery/tag/tote');
  },
);

journey(
  'a post that goes while somebody comments on it does not stay',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await backend.seed({ galleryPosts: { posts: [note] } });
    await page.goto('/gallery/post/note');
    await button(page, 'Write a comment').click();
    await commentField(page).fill('Too late');
    await backend.seed({ galleryPosts: { clear: true } });
    for (const route of [SEND, COMMENTS, 'GET /gallery/posts/:id']) backend.expectRefusal(route);
    await button(page, 'Send comment').click();
    await expect(page.getByText('This content no longer exists')).toBeVisible();
    await expect(page.getByText("This content can't be found")).toBeVisible();
  },
);

journey(
  'posts that were taken down leave the feed as soon as somebody presses them',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    const [first, second] = ['first', 'second'].map((id) => ({ ...note, id, communityId: 'pets' }));
    await backend.seed({ galleryPosts: { clear: true, posts: [first!, second!] } });
    await page.goto('/discover');
    await page.getByRole('tab', { name: 'Community' }).click();
    const like = page.getByTestId('discover-community-actions-first').getByLabel('Like');
    await expect(like).toBeVisible();
    await backend.seed({ galleryPosts: { clear: true, posts: [second!] } });
    backend.expectRefusal('PUT /gallery/posts/:id/like');
    await like.click();
    await expect(page.getByText('This content no longer exists')).toBeVisible();
    await expect(like).toHaveCount(0);

    await backend.seed({ galleryPosts: { clear: true } });
    for (const route of [COMMENTS, 'GET /gallery/posts/:id']) backend.expectRefusal(route);
    const card = page.getByTestId('discover-community-text-surface-second');
    await card.click();
    await expect(page.getByText("This content can't be found")).toBeVisible();
    await button(page, 'Back').click();
    await expect(page.getByText('No posts yet')).toBeVisible();
    await expect(card).toHaveCount(0);
  },
);

journey('what cannot be read or answered says so', async ({ page, backend }) => {
  backend.expectRefusal('GET /gallery/posts/:id');
  backend.expectRefusal(COMMENTS);
  await page.goto('/gallery/post/gone');
  await expect(page.getByText("This content can't be found")).toBeVisible();
  await button(page, 'Back').click();
  await expect(page).toHaveURL('/');

  await backend.seed({ galleryPosts: { posts: [{ ...note, commentsEnabled: false }] } });
  await backend.failNext('GET /gallery/posts/:id', { status: 500, times: 3 });
  await page.goto('/gallery/post/note');
  await button(page, 'Try again').click({ timeout: 10_000 });
  await expect(page.getByText('The author turned off comments')).toBeVisible();
  await expect(button(page, 'Write a comment')).toBeHidden();
});

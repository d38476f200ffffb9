import { useWrite } from '@/data/write';
import { executeIdempotentRequest } from '@/lib/idempotent-request';

import { createAvatar, regenerateAvatar } from '../api';

/** Each avatar costs a generation, so a lost answer must not lead to a second one. */
export const useCreateAvatarTask = () =>
  useWrite({
    repeatable: 'change',
    send: (wish: Parameters<typeof createAvatar>[0]) =>
      executeIdempotentRequest('meme-avatar', wish, (key) => createAvatar(wish, key)),
  });

/** Draws the same photo once more, as a task of its own. */
export const useRegenerateAvatar = () =>
  useWrite({
    repeatable: 'change',
    send: (wish: Parameters<typeof regenerateAvatar>[0]) =>
      executeIdempotentRequest('meme-avatar-again', wish, (key) => regenerateAvatar(wish, key)),
  });

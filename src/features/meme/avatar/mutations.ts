import { useWrite } from '@/data/write';

import { createAvatar, regenerateAvatar } from '../api';

// Each avatar costs a generation, and none can be looked up without its id: it is sent once, and
// only its user sends it again.
export const useCreateAvatarTask = () => useWrite({ repeatable: false, send: createAvatar });

/** Draws the same photo once more, as a task of its own. */
export const useRegenerateAvatar = () => useWrite({ repeatable: false, send: regenerateAvatar });

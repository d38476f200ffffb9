import { ok, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { createCreators } from '../creator/creators';
import { createAvatars } from './avatars';

/** What somebody sees of themselves. */
export const profile: Feature = (toolkit) => {
  const { api, people } = toolkit;
  const creators = toolkit.shared(createCreators);
  const avatars = toolkit.shared(createAvatars);

  api.get('/user/profile', (call) => {
    const { id, name, image, description, banner } = signedIn(call);
    const creatorVerified = creators.isVerified(id);
    return ok({ id, name, image, description, galleryBanner: banner, creatorVerified });
  });
  api.get('/username', (call) => {
    const person = signedIn(call);
    const { username, displayUsername } = person;
    return ok({ username, displayUsername, canChange: !people.hasRenamed(person) });
  });
  api.get('/avatars', () => ok({ series: avatars.offered() }));
};

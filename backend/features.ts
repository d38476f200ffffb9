import { appImages } from './app-images';
import { appUpdates } from './app-updates';
import { customerService } from './customer-service';
import { galleryFeed } from './gallery-feed';
import { galleryPeople } from './gallery-people';
import { galleryPosts } from './gallery-posts';
import { galleryTasks } from './gallery-tasks';
import { galleryTemplates } from './gallery-templates';
import { galleryWorks } from './gallery-works';
import { inbox } from './inbox';
import { legal } from './legal';
import { pictures } from './pictures';
import { sitePages } from './site-pages';
import { userAssets } from './user-assets';

/** Each feature answers its own calls. Tests seed it by the name that it has here. */
export const features = {
  // Ahead of the others, because it finishes what is due before they answer.
  galleryTasks,
  appImages,
  appUpdates,
  customerService,
  galleryFeed,
  galleryPeople,
  galleryPosts,
  galleryTemplates,
  galleryWorks,
  inbox,
  legal,
  pictures,
  sitePages,
  userAssets,
};

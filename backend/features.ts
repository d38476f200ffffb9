import { addressBook } from './address/address-book';
import { districts } from './address/districts';
import { appImages } from './app-shell/app-images';
import { appUpdates } from './app-shell/app-updates';
import { sitePages } from './app-shell/site-pages';
import { pictures } from './art/pictures';
import { legal } from './auth/legal';
import { customerService } from './customer-service';
import { galleryFeed } from './gallery/feed';
import { inbox } from './gallery/inbox';
import { galleryPeople } from './gallery/people';
import { galleryPosts } from './gallery/posts';
import { galleryTasks } from './gallery/tasks';
import { galleryTemplates } from './gallery/templates';
import { userAssets } from './gallery/user-assets';
import { galleryWorks } from './gallery/works';

/** Each feature answers its own calls. Tests seed it by the name that it has here. */
export const features = {
  // Ahead of the others, because it finishes what is due before they answer.
  galleryTasks,
  addressBook,
  appImages,
  appUpdates,
  customerService,
  districts,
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

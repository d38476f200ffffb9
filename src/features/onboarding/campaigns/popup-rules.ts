import type { CampaignPopupAction } from '@/features/creator/campaign-popup-shell';
import {
  type RouterDestination,
  toActivityWebviewHref,
  toProfileProductsHref,
  toRouterHref,
} from '@/navigation/app-links';

/** Which campaign pop-up may show where, and where its buttons lead. */

const POPUP_TYPES = [
  'FIRST_CREATION_INVITE',
  'FIRST_CREATION_REWARD',
  'CREATOR_UPGRADE_INVITE',
] as const;
export type CreatorGrowthPopupType = (typeof POPUP_TYPES)[number];
export type { CampaignPopupAction as CreatorGrowthPopupAction };

export type CreatorGrowthPopupDestination =
  { kind: 'creation-chooser' } | { kind: 'route'; href: RouterDestination };

type PopupEvent = { type: string; sourceProductId?: string | null };

export const isKnownCreatorGrowthPopupType = (type: string): type is CreatorGrowthPopupType =>
  POPUP_TYPES.some((known) => known === type);

/** Where people are in the middle of something, the state is not even read. */
const UNDISTURBED_PATHS =
  /^\/(login|register|legal|app|quick-design|meme\/maker|meme\/mbti\/(quiz|avatar)|checkout)(\/|$)/;
export const isCreatorGrowthQueryPath = (pathname: string): boolean =>
  !UNDISTURBED_PATHS.test(pathname);

const isProductPage = (pathname: string) => /^\/product\/(mockup\/)?[^/]+$/.test(pathname);

export const isCreatorGrowthPopupPath = (type: string, pathname: string): boolean =>
  isKnownCreatorGrowthPopupType(type) &&
  (pathname === '/' || (type === 'FIRST_CREATION_REWARD' && isProductPage(pathname)));

/** The first known event holds back those behind it until it has been answered. */
export function getCreatorGrowthPopupEventForPath<Event extends PopupEvent>(
  events: readonly Event[],
  pathname: string,
): Event | null {
  const first = events.find(({ type }) => isKnownCreatorGrowthPopupType(type));
  return first && isCreatorGrowthPopupPath(first.type, pathname) ? first : null;
}

const toRoute = (href: RouterDestination) => ({ kind: 'route', href }) as const;

/** Null where the answer leads nowhere. `pathname` is where it was given. */
export function getCreatorGrowthPopupDestination(
  type: string,
  event: PopupEvent,
  action: CampaignPopupAction,
  pathname: string,
): CreatorGrowthPopupDestination | null {
  switch (`${type} ${action}`) {
    case 'FIRST_CREATION_INVITE PRIMARY_CTA':
      return { kind: 'creation-chooser' };
    case 'FIRST_CREATION_INVITE SECONDARY_CTA':
      return toRoute(toActivityWebviewHref('firstCreation'));
    case 'FIRST_CREATION_REWARD PRIMARY_CTA':
      return isProductPage(pathname) ? null : toRoute(productHref(event.sourceProductId));
    case 'CREATOR_UPGRADE_INVITE SECONDARY_CTA':
      return toRoute(toActivityWebviewHref('creatorIncentive'));
    default:
      return null;
  }
}

/** An id that would lead out of the products counts as missing. */
const productHref = (id: string | null | undefined) =>
  id && /^(?!\.{1,2}$)[^/\\?#]+$/.test(id)
    ? toRouterHref({ type: 'product', id })
    : toProfileProductsHref();

import { router } from 'expo-router';

import { showError } from '@/components/ui/toast';
import { getSessionCached } from '@/data/session';
import { getAuthLoginHref } from '@/features/auth/login-link';
import { useDesignStore } from '@/features/quick-design/design-store';
import { openDesign } from '@/features/quick-design/open-design';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { trackNewest } from '@/lib/track-newest';
import { tryLockNavigation } from '@/navigation/navigation-lock';
import { topScreen } from '@/navigation/top-screen';

import {
  type ArtworkExportResult,
  type CreationRequest,
  useCreationSessionStore,
} from './creation-session-store';

const DEFAULT_PRODUCT = 'tshirt';

const logger = getLogger('UI');

/** Everything that the user makes begins here. It never throws, so nobody has to wait for it. */
export function beginCreation(request: CreationRequest): void {
  if (request.intent === 'choose') useCreationSessionStore.getState().openChooser();
  else void continueCreation(request);
}

async function continueCreation(request: CreationRequest): Promise<void> {
  const { start, openAssetLibrary, setPresentationOpening } = useCreationSessionStore.getState();
  try {
    if (!(await requireAuthenticatedSession())) return;
    if (request.intent === 'design-artwork') {
      start(request);
      openAssetLibrary('artwork-editor');
      return;
    }
    if (!tryLockNavigation()) return;
    setPresentationOpening(true);
    start(request);
    if (await openDesign(() => prepareProductWorkbench(request))) router.push('/quick-design');
  } catch (error) {
    logger.warn('Begin creation failed', error);
  } finally {
    setPresentationOpening(false);
  }
}

const beginRequest = trackNewest();

/** False when the user was sent to sign-in, or nothing could be done. */
export async function requireAuthenticatedSession(returnTo?: string): Promise<boolean> {
  const isNewest = beginRequest();
  const from = topScreen()?.key;
  // On a slow network people press twice, or go elsewhere. Only the last press may lead anywhere, and
  // only from where it was made.
  const isWanted = () => isNewest() && topScreen()?.key === from;
  const session = await getSessionCached().catch((error: unknown) => {
    logger.warn('Session read before a creation failed', error);
    return undefined;
  });
  if (!isWanted()) return false;
  if (session === undefined) {
    showError(i18n._('BVviYx' /* Network error, try again later */));
    return false;
  }
  if (session?.user.id) return true;
  if (tryLockNavigation()) router.push(getAuthLoginHref(returnTo));
  return false;
}

function prepareProductWorkbench({ templateSlug = DEFAULT_PRODUCT, source }: CreationRequest) {
  const design = useDesignStore.getState();
  design.switchProductTemplate(templateSlug);
  if (source) {
    design.setSourceType('album');
    design.setSegmentationSource(source.uri);
    design.setOriginalProductArtwork(source.uri, source.userAsset?.assetId);
  }
  design.setStep('editor');
}

/** Puts a finished artwork onto a product. The caller opens the workbench, unless this gives false. */
export function applyArtworkResultToProduct(
  templateSlug: string,
  { workFileUri, userAsset }: Pick<ArtworkExportResult, 'workFileUri' | 'userAsset'>,
): Promise<boolean> {
  const uri = workFileUri.startsWith('/') ? `file://${workFileUri}` : workFileUri;
  return openDesign(() => {
    const design = useDesignStore.getState();
    design.switchProductTemplate(templateSlug);
    design.setSourceType('album');
    design.setOriginalProductArtwork(uri, userAsset?.assetId);
    design.setStep('editor');
  });
}

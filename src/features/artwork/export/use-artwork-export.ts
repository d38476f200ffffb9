import { useState } from 'react';

import { showError, showToast } from '@/components/ui/toast';
import { applyArtworkResultToProduct } from '@/features/creation/begin-creation';
import type { CreationSource } from '@/features/creation/creation-source';
import {
  type ArtworkExportResult,
  useCreationSessionStore,
} from '@/features/creation/creation-session-store';
import { useUserAssetSaver } from '@/features/creation/user-asset-library';
import { savePicture } from '@/features/pictures/save-picture';
import { shareImageViaSystem } from '@/features/sharing/share-actions';
import { contentModerationErrorMessage } from '@/lib/api-errors';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { useBusyRun } from '@/lib/one-run';
import { nextFrame } from '@/lib/pause';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { useArtworkEditorStore } from '../artwork-store';
import type { MeasuredImages } from '../measured-images';
import { exportArtwork } from './draw-artwork';

const logger = getLogger('EDITOR');

const moderationText = (error: unknown) =>
  contentModerationErrorMessage(error, {
    rejected: i18n._('0QKx_8' /* This image didn't pass review. Replace it and try again. */),
    unavailable: i18n._('ml3Ci8' /* Content review is unavailable. Please try again later. */),
  });

/** Makes the finished picture, and all that can be done with it. */
export function useArtworkExport(source: CreationSource | undefined, images: MeasuredImages) {
  const navigation = useGuardedNavigation();
  const { save, isSaving } = useUserAssetSaver();
  const [result, setResult] = useState<ArtworkExportResult | null>(null);
  const [savedUri, setSavedUri] = useState<string | null>(null);

  async function keep(made: ArtworkExportResult): Promise<ArtworkExportResult> {
    const { workFileUri, width, height, contentType } = made;
    const name = i18n._('TAXr16' /* My artwork */);
    const { userAsset } = await save({ workFileUri, name, width, height, contentType });
    return { ...made, userAsset };
  }

  async function run(): Promise<void> {
    const { exporting, layers, sourceKey, setExporting } = useArtworkEditorStore.getState();
    if (exporting || layers.length === 0) return;
    setExporting(true);
    try {
      // Drawing blocks the script thread, so the busy state must be on screen first.
      await nextFrame();
      const drawn = await exportArtwork(source, images);
      const made = await keep(drawn).catch((error: unknown) => {
        logger.warn('Artwork exported without user asset persistence', error);
        const refusal = moderationText(error);
        const text =
          refusal ?? i18n._('Pg_leN' /* The artwork is ready, but it isn't in your library yet */);
        showToast({ text, preset: refusal ? 'error' : 'info' });
        return drawn;
      });
      useCreationSessionStore.getState().setArtworkResult(made);
      setResult(made);
    } catch (error) {
      logger.error('Artwork export failed', error);
      const text = i18n._('Bik1ut' /* Couldn't export artwork. Try again. */);
      showError(text);
    }
    // Another artwork may have been begun, whose own export runs by now.
    if (useArtworkEditorStore.getState().sourceKey === sourceKey) setExporting(false);
  }

  const [saveToPhotos, savingToPhotos] = useBusyRun(async () => {
    if (!result) return;
    try {
      const outcome = await savePicture(result.workFileUri);
      if (outcome === 'saved') {
        setSavedUri(result.workFileUri);
        showToast({ text: i18n._('yayxNj' /* Saved to your photos */), preset: 'success' });
      } else {
        const text = i18n._('yekpNS' /* Allow access to your photos to save the image */);
        showToast({ text, preset: 'info' });
      }
    } catch (error) {
      logger.warn('Artwork photo library persistence failed', error);
      const text = i18n._('P-jToO' /* Couldn't save to your photos. Try again. */);
      showError(text);
    }
  });

  async function retryAssetSave(): Promise<void> {
    if (!result || result.userAsset || isSaving) return;
    try {
      const kept = await keep(result);
      useCreationSessionStore.getState().setArtworkResult(kept);
      setResult((shown) => (shown === result ? kept : shown));
      showToast(i18n._('7joMr4' /* Saved to your asset library */));
    } catch (error) {
      logger.warn('Retry artwork user asset persistence failed', error);
      const text =
        moderationText(error) ?? i18n._('LdhT1Q' /* Still not saved. Please try again. */);
      showError(text);
    }
  }

  async function print(slug: string): Promise<void> {
    if (result && slug && (await applyArtworkResultToProduct(slug, result))) {
      navigation.replace('/quick-design');
    }
  }

  return {
    run: () => void run(),
    result,
    actions: {
      savedToPhotos: result?.workFileUri === savedUri,
      savingToPhotos,
      savingAsset: isSaving,
      onBack: () => setResult(null),
      onShare: () =>
        result &&
        void shareImageViaSystem(result.workFileUri, i18n._('qUKGlN' /* Share your artwork */)),
      onSaveToPhotos: () => void saveToPhotos(),
      onRetryAssetSave: () => void retryAssetSave(),
      onPrint: (slug: string) => void print(slug),
    },
  };
}

import { useLingui } from '@lingui/react';
import { useState } from 'react';
import { Keyboard } from 'react-native';

import { showError } from '@/components/ui/toast';
import type { useAuthActionGate } from '@/features/auth/auth-gate';
import { pickAndCompressImage } from '@/features/creation/pick-image';
import type { GalleryTemplate } from '@/features/gallery/templates/schema';
import type { UserAsset } from '@/features/gallery/user-assets/schema';
import { contentModerationErrorMessage, readApiFailure } from '@/lib/api-errors';
import { getLogger } from '@/lib/logger';

import { type StoredImage, useIncomingPictures } from '../incoming-pictures';
import { addPicture, pictureSourcesOf } from '../input-values';
import { ownValue } from '../prompt-language';
import type { PictureSource } from '../template-media-menu';
import { useTemplateEditorStore } from './template-editor-store';

const UNUSABLE = ['ASSET_NOT_FOUND', 'ASSET_NOT_IMAGE', 'FORBIDDEN', 'INVALID_INPUT'];

const logger = getLogger('UI');

type Options = {
  template: GalleryTemplate;
  gate: ReturnType<typeof useAuthActionGate>;
  /** Runs a change of the editor's store once the store is this screen's. */
  whenOwn: (change: () => void) => void;
  /** Brings the keyboard back to somebody who was writing the full prompt. */
  refocus: () => void;
};

const { selectInput } = useTemplateEditorStore.getState();

/** Fills the inputs of the template editor with pictures. */
export function useTemplatePictures({ template, gate, whenOwn, refocus }: Options) {
  const { _ } = useLingui();
  const pictures = useIncomingPictures(template.id);
  const [libraryInputId, setLibraryInputId] = useState<string | null>(null);

  const place = (inputId: string) => (image: StoredImage) =>
    whenOwn(() => {
      const editor = useTemplateEditorStore.getState();
      const input = template.inputs.find(({ id }) => id === inputId);
      const value = input && addPicture(input, ownValue(editor.values, inputId), image.assetId);
      if (!value) return;
      editor.setAssetUrl(image.assetId, image.url);
      editor.setValue(inputId, value);
      // A prompt that is being written must not vanish because a picture has arrived.
      editor.setPromptOverride(editor.promptOverride);
    });

  async function upload(inputId: string, fileUri: string): Promise<void> {
    selectInput(null);
    refocus();
    try {
      await pictures.upload(inputId, fileUri, place(inputId));
    } catch (error) {
      const refusal = contentModerationErrorMessage(error, {
        rejected: _('0QKx_8' /* This image didn't pass review. Replace it and try again. */),
        unavailable: _('ml3Ci8' /* Content review is unavailable. Please try again later. */),
      });
      showError(refusal ?? _('Ms3Gx8' /* The image wasn't uploaded. Please try again. */));
      refocus();
    }
  }

  async function pickLocalImage(inputId: string, source: 'camera' | 'album'): Promise<void> {
    Keyboard.dismiss();
    try {
      const fileUri = await pickAndCompressImage(source);
      if (fileUri) void upload(inputId, fileUri);
      else refocus();
    } catch (error) {
      logger.error('Failed to pick template editor reference', { source, error });
      showError(_('a17rj_' /* Couldn't read this image. Try another one. */));
      refocus();
    }
  }

  return {
    uploadingInputIds: pictures.uploadingInputIds,
    isLibraryOpen: libraryInputId !== null,
    closeLibrary: () => {
      setLibraryInputId(null);
      refocus();
    },

    pick: (inputId: string, source: PictureSource) =>
      gate.run(() => {
        if (source !== 'materials') return void pickLocalImage(inputId, source);
        const input = template.inputs.find(({ id }) => id === inputId);
        Keyboard.dismiss();
        if (input && pictureSourcesOf(input).materials) setLibraryInputId(inputId);
      }),

    async selectAsset({ assetId }: UserAsset): Promise<void> {
      setLibraryInputId(null);
      if (libraryInputId === null) return;
      selectInput(null);
      refocus();
      try {
        await pictures.prepare(libraryInputId, assetId, place(libraryInputId));
      } catch (error) {
        const errorCode = readApiFailure(error).code ?? 'PREPARE_FAILED';
        logger.warn('Failed to prepare gallery asset for template input', {
          inputId: libraryInputId,
          errorCode,
        });
        showError(
          UNUSABLE.includes(errorCode)
            ? _('pxrYfY' /* This image can't be used here */)
            : _('X7fSL9' /* Couldn't prepare the image. Please try again. */),
        );
        refocus();
      }
    },
  };
}

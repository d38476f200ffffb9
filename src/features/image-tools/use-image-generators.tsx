import { useRef, useState } from 'react';

import { showError, showToast } from '@/components/ui/toast';
import { getViewerId, trackViewer } from '@/data/session';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { getGalleryTaskRequestFailure } from '@/features/gallery/tasks/task-failures';
import { useCreateGalleryTask } from '@/features/gallery/tasks/mutations';
import {
  type ImageStyleConfirmationOutcome,
  type ImageStyleConfirmationRequest,
  ImageStyleConfirmationSheet,
} from '@/features/generation/image-style-confirmation-sheet';
import {
  type TemplateGenerationRequest,
  TemplateGenerationSheet,
} from '@/features/generation/template-generation-sheet';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { useOneRunEach } from '@/lib/one-run';

import type { ImageGenerationJob } from './pending-generations';
import type { FindTarget } from './picture-target';
import { buildStyleReferenceTaskInput, type ImageTemplateChoice } from './template-choices';
import { usePictureAsset } from './use-picture-asset';

type Options = {
  findTarget: FindTarget;
  /** Where to come back to from sign-in. */
  returnTo: string;
  /** Keeps the task, unless somebody else is signed in by then. */
  enqueue: (job: ImageGenerationJob) => boolean;
  onEnqueued: () => void;
  /** Told when the picture is no longer the one that the tool was chosen for. */
  changedText?: { template: () => string; style: () => string };
  /** What the log says when a picture cannot be prepared for a template. */
  prepareFailure?: string;
  /** What it says when a style cannot be asked for; nothing, if left out. */
  styleFailure?: string;
};

type Picture = { id: string; originUri: string };

const logger = getLogger('EDITOR');

/** Makes new pictures from one that an editor holds: from a template, or in a style. */
export function useImageGenerators({
  findTarget,
  returnTo,
  enqueue,
  onEnqueued,
  changedText,
  prepareFailure = 'Failed to prepare product image template',
  styleFailure,
}: Options) {
  const gate = useAuthActionGate(returnTo);
  const getAssetId = usePictureAsset(findTarget);
  const { mutateAsync: createTask } = useCreateGalleryTask();
  const [opened, setOpened] = useState<TemplateGenerationRequest | null>(null);
  const [styleRequest, setStyleRequest] = useState<ImageStyleConfirmationRequest | null>(null);
  const [preparing, setPreparing] = useState<ImageTemplateChoice | null>(null);
  const lastChoice = useRef<ImageTemplateChoice>(null);

  /** Call it before the request: when the answer comes, somebody else may be signed in. */
  const keeperOf = ({ id, originUri }: Picture, targetImageUri: string) => {
    const userId = getViewerId();
    return (task: Pick<ImageGenerationJob, 'taskId' | 'template' | 'kind'>) => {
      const target = { targetInstanceId: id, targetSourceUri: originUri, targetImageUri };
      if (getViewerId() === userId && enqueue({ ...task, ...target })) onEnqueued();
    };
  };

  /** Another picture may have taken its place, which is then said where the editor wants that. */
  const isGone = ({ id, originUri }: Picture, tool: 'template' | 'style'): boolean => {
    if (findTarget(id, originUri)) return false;
    if (changedText) showToast({ text: changedText[tool](), preset: 'info' });
    return true;
  };

  /** Opens the sheet of a template, as soon as the server has the picture. */
  async function openTemplate(choice: ImageTemplateChoice, picture: Picture): Promise<void> {
    const { id, originUri } = picture;
    const target = findTarget(id, originUri);
    const imageUri = target?.imageFor('template');
    if (!target || !imageUri) return;
    if (gate.status === 'guest' && !target.assetIdOf(imageUri)) {
      // Only a user has a library to put the picture in.
      gate.run();
      return;
    }
    lastChoice.current = choice;
    setPreparing(choice);
    await prepareTemplate(choice, picture, imageUri).finally(() =>
      setPreparing((current) => (current === choice ? null : current)),
    );
  }

  async function prepareTemplate(
    choice: ImageTemplateChoice,
    picture: Picture,
    imageUri: string,
  ): Promise<void> {
    const { id, originUri } = picture;
    const isSameViewer = trackViewer();
    try {
      const assetId = await getAssetId(id, originUri, imageUri);
      // Meanwhile the user may have chosen another one.
      if (lastChoice.current !== choice) return;
      if (isGone(picture, 'template')) return;
      const keep = keeperOf(picture, imageUri);
      const request: TemplateGenerationRequest = {
        templateId: choice.id,
        source: { assetId, uri: imageUri },
        onCreated: (taskId, { promptOverride, aspectRatio }) => {
          const template = {
            ...choice,
            prompt: promptOverride ?? choice.prompt,
            defaultRatio: aspectRatio || choice.defaultRatio,
          };
          keep({ taskId, template, kind: 'template' });
        },
      };
      setOpened(request);
    } catch (error) {
      logger.warn(prepareFailure, { templateId: choice.id, error });
      // An upload also fails when its picture is gone by then.
      if (!isSameViewer() || (changedText && isGone(picture, 'template'))) return;
      const text = i18n._('X7fSL9' /* Couldn't prepare the image. Please try again. */);
      showError(text);
    }
  }

  async function askForStyle(
    choice: ImageTemplateChoice,
    picture: Picture,
    imageUri: string,
  ): Promise<ImageStyleConfirmationOutcome> {
    const { id, originUri } = picture;
    const { id: templateId, imageInputId, defaultRatio } = choice;
    if (!imageInputId) {
      showError(i18n._('Qmq9tq' /* This style can't be used on images. Try another one. */));
      return { status: 'cancelled' };
    }
    try {
      const assetId = await getAssetId(id, originUri, imageUri);
      if (isGone(picture, 'style')) return { status: 'cancelled' };
      const keep = keeperOf(picture, imageUri);
      const { taskId } = await createTask(
        buildStyleReferenceTaskInput(templateId, imageInputId, assetId, defaultRatio),
      );
      keep({ taskId, template: choice, kind: 'style' });
      return { status: 'created' };
    } catch (error) {
      if (styleFailure) logger.warn(styleFailure, { templateId, error });
      // After signing in, the question still stands there.
      if (changedText && isGone(picture, 'style')) return { status: 'cancelled' };
      return { status: 'failed', failure: getGalleryTaskRequestFailure('create', error) };
    }
  }

  // By picture and style.
  const createOnce = useOneRunEach(
    (_creation, choice: ImageTemplateChoice, picture: Picture, imageUri: string) =>
      askForStyle(choice, picture, imageUri),
  );

  /** Says what the style takes, and makes the picture once the user agrees. */
  function openStyle(choice: ImageTemplateChoice, picture: Picture): void {
    const imageUri = findTarget(picture.id, picture.originUri)?.imageFor('style');
    if (!imageUri) return;
    gate.run(() =>
      setStyleRequest({
        preset: choice,
        onConfirm: async () =>
          (await createOnce(`${picture.id} ${choice.id}`, choice, picture, imageUri)) ?? {
            status: 'cancelled',
          },
      }),
    );
  }

  const sheets = (
    <>
      <TemplateGenerationSheet onClose={() => setOpened(null)} request={opened} />
      <ImageStyleConfirmationSheet onClose={() => setStyleRequest(null)} request={styleRequest} />
    </>
  );
  return { openTemplate, openStyle, preparingId: preparing?.id, sheets };
}

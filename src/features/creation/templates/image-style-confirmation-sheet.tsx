import type { ImageSourcePropType } from 'react-native';

import type { getGalleryTaskRequestFailure } from '@/features/gallery/tasks/task-failures';

export type ImageStyleConfirmationOutcome =
  | { status: 'created' }
  | { status: 'cancelled' }
  | { status: 'failed'; failure: ReturnType<typeof getGalleryTaskRequestFailure> };

/** Requests are told apart by the object: a second confirmation needs a new one. */
export type ImageStyleConfirmationRequest = {
  preset: { id: string; name: string; thumbnail: { uri: string } & ImageSourcePropType };
  /** Starts the generation. Runs once at most for each request that succeeds. */
  onConfirm: () => Promise<ImageStyleConfirmationOutcome>;
};

type ImageStyleConfirmationSheetProps = {
  request: ImageStyleConfirmationRequest | null;
  /** Must set the request to null. */
  onClose: () => void;
};

/** Will name the style and its price before a generation is paid for. */
export function ImageStyleConfirmationSheet(_props: ImageStyleConfirmationSheetProps) {
  return null;
}

import type { GalleryTaskInput } from '@/features/gallery/schema';

/** Requests are told apart by the object: a second generation needs a new one. */
export type TemplateGenerationRequest = {
  templateId: string;
  /** The picture that the template works with, already in the user's library. */
  source: { assetId: string; uri: string };
  /** Called once, when the server has accepted the task. */
  onCreated: (taskId: string, input: GalleryTaskInput) => void;
};

type TemplateGenerationSheetProps = {
  request: TemplateGenerationRequest | null;
  /** Must set the request to null. */
  onClose: () => void;
};

/** Will start a generation from a template for a picture that the caller holds. */
export function TemplateGenerationSheet(_props: TemplateGenerationSheetProps) {
  return null;
}

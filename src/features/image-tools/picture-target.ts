import type { ImageTemplateChoice } from './template-choices';

/** What the tools need to know of a picture that an editor holds, as it is at this moment. */
export type PictureTarget = {
  /** What its images are called in the user's library. */
  assetName?: string;
  /** The picture to begin with. */
  imageFor: (tool: 'cutout' | 'template' | 'style') => string;
  /** Where one of its images is in the user's library, if the editor remembers that. */
  assetIdOf: (imageUri: string) => string | undefined;
  rememberAsset: (imageUri: string, assetId: string) => void;
  addCutout: (cutout: { mode: 'subject' | 'stamp'; uri: string; inputUri: string }) => void;
  addResult: (result: {
    taskId: string;
    /** As it was sent. */
    template: ImageTemplateChoice;
    kind: 'template' | 'style';
    uri: string;
    /** Where the same picture is in the user's library. */
    resultUrl: string;
    inputUri: string;
  }) => void;
};

/**
 * Each editor hands this to the tools, which call it again after every wait: null once the picture
 * is gone or another one has taken its place.
 */
export type FindTarget = (id: string, originUri: string) => PictureTarget | null;

/** What the tools need to know of a picture that an editor holds, as it is at this moment. */
export type PictureTarget = {
  /** The picture to begin with. */
  imageFor: (tool: 'cutout' | 'template' | 'style') => string;
  /** The picture in the user's library, once it is there. */
  assetId?: string;
  setAssetId: (assetId: string) => void;
  addCutout: (cutout: { mode: 'subject' | 'stamp'; uri: string; inputUri: string }) => void;
  addResult: (result: {
    taskId: string;
    kind: 'template' | 'style';
    uri: string;
    inputUri: string;
    name: string;
  }) => void;
};

/**
 * Each editor hands this to the tools, which call it again after every wait: null once the picture
 * is gone or another one has taken its place.
 */
export type FindTarget = (id: string, originUri: string) => PictureTarget | null;

/** A picture in the user's own library on the server. */
export type UserAssetReference = {
  /** The entry in the library. */
  id: string;
  /** The stored picture, which products, cut-outs and generations refer to. */
  assetId: string;
  url: string;
};

/**
 * The picture that a pick, an upload or another screen hands on to be worked with. Callers outside
 * the library know only its address.
 */
export type CreationSource = {
  /** A local file, or an address on the web. A fresh upload keeps its local file. */
  uri: string;
  width?: number;
  height?: number;
  /** "image/*" when nothing more precise is known. */
  contentType?: string;
  userAsset?: UserAssetReference;
  /** The artwork that the picture was exported from, to go on editing it. */
  artworkDraftReference?: string;
};

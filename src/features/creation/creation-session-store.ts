import { create } from 'zustand';

import { emptyWithOwner } from '@/data/unfinished-work';

import type { CreationSource, UserAssetReference } from './creation-source';

export type CreationRequest = {
  intent: 'choose' | 'customize-product' | 'design-artwork';
  /** The product to begin with; a T-shirt if absent. */
  templateSlug?: string;
  /** The first picture. */
  source?: CreationSource;
};

/** What a picture that is picked in the library is for. */
export type AssetLibraryTarget =
  'artwork-editor' | 'product-placement' | 'product-artwork' | 'artwork-layer';

/** The latest export of the artwork editor. */
export type ArtworkExportResult = {
  workFileUri: string;
  width: number;
  height: number;
  contentType: string;
  /** The time of the export. */
  revision: string;
  artworkDraftReference: string;
  /** Absent while the picture is not in the user's library. */
  userAsset?: UserAssetReference;
};

type Session = {
  chooserVisible: boolean;
  /** The workbench is being prepared. */
  presentationOpening: boolean;
  /** The request last started. It stays until the next one. */
  request: CreationRequest | null;
  /** The library is open while there is a target. */
  assetLibraryTarget: AssetLibraryTarget | null;
  artworkResult: ArtworkExportResult | null;
  /** Picked for the artwork editor, which has not taken it yet. */
  pendingArtworkLayer: CreationSource | null;
};

type Actions = {
  openChooser: () => void;
  closeChooser: () => void;
  setPresentationOpening: (presentationOpening: boolean) => void;
  start: (request: CreationRequest) => void;
  openAssetLibrary: (assetLibraryTarget: AssetLibraryTarget) => void;
  closeAssetLibrary: () => void;
  setArtworkResult: (artworkResult: ArtworkExportResult | null) => void;
  setPendingArtworkLayer: (pendingArtworkLayer: CreationSource | null) => void;
  reset: () => void;
};

const NOTHING_HANDED_OVER = {
  assetLibraryTarget: null,
  artworkResult: null,
  pendingArtworkLayer: null,
};
const INITIAL: Session = {
  chooserVisible: false,
  presentationOpening: false,
  request: null,
  ...NOTHING_HANDED_OVER,
};

/** What is being begun, and what the screens on the way hand to each other. */
export const useCreationSessionStore = create<Session & Actions>()((set) => ({
  ...INITIAL,
  openChooser: () => set({ chooserVisible: true, presentationOpening: false }),
  closeChooser: () => set({ chooserVisible: false }),
  setPresentationOpening: (presentationOpening) => set({ presentationOpening }),
  start: (request) => set({ request, chooserVisible: false, ...NOTHING_HANDED_OVER }),
  openAssetLibrary: (assetLibraryTarget) => set({ assetLibraryTarget }),
  closeAssetLibrary: () => set({ assetLibraryTarget: null }),
  setArtworkResult: (artworkResult) => set({ artworkResult }),
  setPendingArtworkLayer: (pendingArtworkLayer) => set({ pendingArtworkLayer }),
  reset: () => set(INITIAL),
}));

emptyWithOwner(() => useCreationSessionStore.getState().reset());

export const openCreationAssetLibrary = (target: AssetLibraryTarget) =>
  useCreationSessionStore.getState().openAssetLibrary(target);

export const useCreationChooserVisible = () =>
  useCreationSessionStore(({ chooserVisible }) => chooserVisible);

/** True while something of the creation flow covers the screen. Pop-ups and guides wait for it. */
export const useCreationPresentationActive = () =>
  useCreationSessionStore(
    ({ chooserVisible, presentationOpening, assetLibraryTarget }) =>
      chooserVisible || presentationOpening || assetLibraryTarget !== null,
  );

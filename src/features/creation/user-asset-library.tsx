import { createContext, type ReactNode, use } from 'react';

import type { CreationSource } from './creation-source';

export type UserAssetLibraryItem = {
  id: string;
  name: string;
  thumbnailUri: string;
  createdAt: string;
  source: CreationSource;
};

export type UserAssetSaveInput = {
  workFileUri: string;
  name?: string;
  /** Used where the server does not tell them. */
  width?: number;
  height?: number;
  contentType?: string;
};

export type UserAssetLibrarySaver = {
  isSaving: boolean;
  save: (input: UserAssetSaveInput) => Promise<CreationSource>;
};

export type UserAssetLibraryController = UserAssetLibrarySaver & {
  items: UserAssetLibraryItem[];
  status: 'loading' | 'error' | 'ready' | 'empty';
  moreStatus: 'idle' | 'loading' | 'error';
  hasMore: boolean;
  /** Notes that the picture is used, and gives it at once. */
  select: (item: UserAssetLibraryItem) => CreationSource;
  reload: () => Promise<void>;
  loadMore: () => Promise<void>;
};

/** Where a library keeps its pictures. Both are hooks. */
export type UserAssetLibraryAdapter = {
  useController: () => UserAssetLibraryController;
  useSaver: () => UserAssetLibrarySaver;
};

const AdapterContext = createContext<UserAssetLibraryAdapter | null>(null);

/** The adapter stays the same for as long as the provider is there. */
export function UserAssetLibraryAdapterProvider({
  adapter,
  children,
}: {
  adapter: UserAssetLibraryAdapter;
  children: ReactNode;
}) {
  return <AdapterContext value={adapter}>{children}</AdapterContext>;
}

function useAdapter(): UserAssetLibraryAdapter {
  const adapter = use(AdapterContext);
  if (!adapter) throw new Error('UserAssetLibraryAdapterProvider is missing');
  return adapter;
}

/* eslint-disable compiler/leaves-none-out -- it cannot know that an adapter keeps its hooks */
export const useUserAssetLibrary = (): UserAssetLibraryController => useAdapter().useController();
export const useUserAssetSaver = (): UserAssetLibrarySaver => useAdapter().useSaver();

import { useState } from 'react';
import { ScopedTheme } from 'uniwind';

import { type AssetLibraryTarget, useCreationSessionStore } from './creation-session-store';
import { remoteUserAssetLibraryAdapter } from './remote-user-asset-library';
import { UserAssetLibraryAdapterProvider } from './user-asset-library';
import { UserAssetLibrarySheet } from './user-asset-library-sheet';

type OpenSheet = { number: number; target: AssetLibraryTarget };

/** Opens the library whenever somebody sets a target for it, each time anew. */
export function UserAssetLibraryHost() {
  const target = useCreationSessionStore(({ assetLibraryTarget }) => assetLibraryTarget);
  const [known, setKnown] = useState<AssetLibraryTarget | null>(null);
  // A pick can clear the target while the sheet is still open. It stays until it is down.
  const [sheet, setSheet] = useState<OpenSheet | null>(null);
  // Never starts again: a sheet with the same number as the last one would not open.
  const [openings, setOpenings] = useState(0);
  if (target !== known) {
    setKnown(target);
    if (target) {
      setOpenings(openings + 1);
      setSheet({ number: openings + 1, target });
    }
  }
  if (!sheet) return null;
  const { number } = sheet;
  const handleGone = () => {
    setSheet((current) => (current?.number === number ? null : current));
    const { assetLibraryTarget, closeAssetLibrary } = useCreationSessionStore.getState();
    // A target that was set meanwhile belongs to the next sheet.
    if (assetLibraryTarget === sheet.target) closeAssetLibrary();
  };
  return (
    <ScopedTheme theme="dark">
      <UserAssetLibraryAdapterProvider adapter={remoteUserAssetLibraryAdapter}>
        <UserAssetLibrarySheet key={number} onGone={handleGone} target={sheet.target} />
      </UserAssetLibraryAdapterProvider>
    </ScopedTheme>
  );
}

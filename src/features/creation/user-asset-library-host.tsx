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
  // Once a picture is picked, the target can be cleared while the sheet is still closing.
  const [sheet, setSheet] = useState<OpenSheet | null>(null);
  // The key of the sheet. With the key of the last one, a sheet that has closed would not open again.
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

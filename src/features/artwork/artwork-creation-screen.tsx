import { remoteUserAssetLibraryAdapter } from '@/features/creation/remote-user-asset-library';
import { UserAssetLibraryAdapterProvider } from '@/features/creation/user-asset-library';
import { usePrintOnDemandTemplates } from '@/features/quick-design/templates/queries';
import type { PrintOnDemandTemplate } from '@/features/quick-design/templates/schema';

import { ArtworkEditorScreen } from './artwork-editor-screen';
import type { ArtworkPrintProduct } from './export/exported-state';

const toProduct = (template: PrintOnDemandTemplate): ArtworkPrintProduct => ({
  slug: template.slug,
  name: template.name,
  // `??`, because a price of 0 counts.
  price: template.minPrice ?? template.price ?? 0,
  imageUri: template.previewImageUrl || template.colors[0]?.previewImageUrl || undefined,
});

export function ArtworkCreationScreen() {
  const { data, isPending } = usePrintOnDemandTemplates();
  return (
    <UserAssetLibraryAdapterProvider adapter={remoteUserAssetLibraryAdapter}>
      <ArtworkEditorScreen
        printProducts={(data ?? []).slice(0, 4).map(toProduct)}
        printProductsLoading={isPending}
      />
    </UserAssetLibraryAdapterProvider>
  );
}

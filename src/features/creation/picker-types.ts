import type { Photo } from '@/platform/photo-library';

import type { DevicePhotoLibrary } from './device-photo-library';

export type PickerTab = 'album' | 'materials';

export type PickerMaterial = {
  id: string;
  assetId: string;
  name: string;
  url: string;
  createdAt: string | number;
};

export type ImageLibraryPickerProps = {
  tab: PickerTab;
  onTabChange: (tab: PickerTab) => void;
  /** Whether the user's library has a tab, and stands between the photos. */
  showMaterials?: boolean;
  photoLibrary: DevicePhotoLibrary;
  materials: PickerMaterial[];
  disabled?: boolean;
  /** "camera" while a photo is being taken. */
  processingPhotoId: string | null;
  processingMaterialId: string | null;
  materialsPending?: boolean;
  materialsError?: boolean;
  materialsFetchingNextPage?: boolean;
  materialsHasNextPage?: boolean;
  materialsNextPageError?: boolean;
  onTakePhoto: () => void;
  onSelectPhoto: (photo: Photo) => void;
  onSelectMaterial: (material: PickerMaterial) => void;
  onRetryMaterials: () => unknown;
  onLoadMoreMaterials: () => unknown;
  onControlsHeightChange?: (height: number) => void;
};

import { useLingui } from '@lingui/react';

const LABELS: Record<string, string | undefined> = {
  COVER: 'Y-fNKN' /* Cover */,
  SHOWCASE: 'F7a721' /* Detail intro images */,
  DETAIL: 'NqFWCg' /* Detail images */,
  FLAT: 'Cf0Z7N' /* Flat lay */,
  MODEL: 'KMY1CW' /* Model shot */,
  PATTERN: 'zWHleW' /* Print pattern */,
  FACTORY: 'tbpF08' /* Factory print file */,
};

/** Names the kinds of pictures; one that this app does not know has no name. */
export function useImageTypeLabel(): (imageType: string) => string | undefined {
  const { _ } = useLingui();
  return (imageType) => {
    const label = LABELS[imageType];
    return label && _(label);
  };
}

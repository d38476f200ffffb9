import { Redirect } from 'expo-router';

import { drawnScreen } from '@/features/drawn-screen';
import { UiCatalogScreen } from '@/features/ui-catalog/ui-catalog-screen';
import { SHOWS_UI_CATALOG } from '@/lib/config';

const DRAWINGS = [
  { title: 'Mockups', Content: drawnScreen('MockupStates'), themes: ['light' as const] },
  { title: 'Mockup times', Content: drawnScreen('MockupTimes'), themes: ['light' as const] },
  { title: 'Drawing', Content: drawnScreen('DrawingStates'), themes: ['light' as const] },
];

export default function UiCatalogRoute() {
  return SHOWS_UI_CATALOG ? (
    <UiCatalogScreen furtherSections={DRAWINGS} />
  ) : (
    <Redirect href="/settings" />
  );
}

import { Redirect } from 'expo-router';

import { SHOWS_UI_CATALOG } from '@/lib/config';

import { UiCatalogScreen } from '../../src/features/ui-catalog/ui-catalog-screen';

export default function UiCatalogRoute() {
  return SHOWS_UI_CATALOG ? <UiCatalogScreen /> : <Redirect href="/settings" />;
}

import { Redirect } from 'expo-router';

import { UiCatalogScreen } from '@/components/ui/catalog/ui-catalog-screen';
import { SHOWS_UI_CATALOG } from '@/lib/config';

export default function UiCatalogRoute() {
  return SHOWS_UI_CATALOG ? <UiCatalogScreen /> : <Redirect href="/settings" />;
}

import { I18nProvider } from '@lingui/react';
import { QueryClientProvider } from '@tanstack/react-query';
import type { ReactNode } from 'react';

import { i18n, initI18n } from '../../src/lib/i18n/i18n';
import { queryClient } from '../../src/lib/query-client';

// Without a language, nothing below the provider would be drawn.
initI18n();

/** What a hook needs around it: the app's own query cache and texts. */
export const DataProviders = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>
    <I18nProvider i18n={i18n}>{children}</I18nProvider>
  </QueryClientProvider>
);

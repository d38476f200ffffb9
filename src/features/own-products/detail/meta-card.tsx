import { useLingui } from '@lingui/react';

import { LabelValueRow } from '@/components/ui/label-value-row';
import { Panel } from '@/components/ui/panel';
import { useCatalog } from '@/features/product/catalog-metadata';
import type { ManagedProduct } from '@/features/product/managed/schema';
import { formatDate, MOMENT } from '@/lib/dates';
import { useInLanguage } from '@/lib/i18n/use-in-language';

import { SectionTitle } from '../section-title';

/** What is known of the product beside what its creator chose. */
export function MetaCard({ product }: { product: ManagedProduct }) {
  const { _ } = useLingui();
  const { resolveCategory } = useCatalog();
  const { skuCategory, ownerName, ownerUsername, userId, createdAt, updatedAt } = product;
  const times = useInLanguage(() => ({
    created: formatDate(createdAt, MOMENT) ?? '',
    updated: formatDate(updatedAt, MOMENT) ?? '',
  }));
  const owner = ownerName || ownerUsername || _('UG0kFt' /* User {0} */, { 0: userId.slice(0, 6) });
  return (
    <Panel className="mx-page-gutter gap-3">
      <SectionTitle>{_('2oags3' /* Product info */)}</SectionTitle>
      <LabelValueRow label={_('m0-Tvl' /* Category */)}>
        {resolveCategory(skuCategory)}
      </LabelValueRow>
      <LabelValueRow label={_('P3Knq3' /* Owner */)}>{owner}</LabelValueRow>
      <LabelValueRow label={_('i9SLU7' /* Created */)}>{times.created}</LabelValueRow>
      <LabelValueRow label={_('6NpxEF' /* Updated */)}>{times.updated}</LabelValueRow>
    </Panel>
  );
}

import { useState } from 'react';

import { showError } from '@/components/ui/toast';
import { useViewerId } from '@/data/session';
import {
  useMatchedGalleryTemplates,
  usePopularTemplates,
  useStyleFamilies,
  useStyleReferenceTemplates,
} from '@/features/gallery/templates/queries';
import { i18n } from '@/lib/i18n/i18n';
import { joinPages } from '@/lib/joined-pages';

import {
  choiceFromMatch,
  choiceFromPopular,
  choiceFromStyle,
  getLatestPromptImageTemplateBatch,
  isPromptImageTemplate,
  shouldEnablePopularImageTemplateFallback,
  shouldShowMatchedImageTemplateLoading,
} from './template-choices';

const BATCH = 8;

/** Templates that suit a picture of the user's library, or else the popular ones. */
export function useTemplateChoices(ownAssetId: string | undefined) {
  // Once the session has ended, nobody can ask what suits the picture.
  const assetId = useViewerId() === null ? undefined : ownAssetId;
  const matching = useMatchedGalleryTemplates(assetId, BATCH);
  const { data, isFetching, isError, isSuccess, hasNextPage } = matching;
  const matched = getLatestPromptImageTemplateBatch(data?.pages ?? []);
  const state = { assetId, isFetching, isError, isSuccess, resultCount: matched.length };
  const isPopular = shouldEnablePopularImageTemplateFallback(state);
  const popular = usePopularTemplates(isPopular);
  const popularTemplates = (popular.data ?? [])
    .map(({ template }) => template)
    .filter(isPromptImageTemplate);

  return {
    choices: isPopular ? popularTemplates.map(choiceFromPopular) : matched.map(choiceFromMatch),
    /** Changes with each batch of templates, so that the row scrolls back to its start. */
    batchKey: `${assetId ?? 'popular'}:${data?.pages.length ?? 0}`,
    // Popular ones that are read again, as when the app comes to the front, stay in sight.
    isLoading:
      isFetching ||
      shouldShowMatchedImageTemplateLoading(state) ||
      (isPopular && popular.isPending),
    hasFailed: isPopular ? popular.isError : isError && matched.length === 0,
    retry: () => void (isPopular ? popular : matching).refetch(),
    hasMore: hasNextPage,
    async showOthers() {
      if (!hasNextPage || isFetching) return;
      const { isError: hasFailed } = await matching.fetchNextPage({ cancelRefetch: false });
      if (!hasFailed) return;
      const text = i18n._('hiIEKN' /* Couldn't find more templates. Please try again. */);
      showError(text);
    },
  };
}

/** Styles that a picture can be redrawn in, by family. */
export function useStyleChoices() {
  const [wanted, setFamily] = useState<string>();
  const { data: families = [] } = useStyleFamilies();
  // If the chosen family no longer exists, show the styles of all.
  const family = families.some(({ key }) => key === wanted) ? wanted : undefined;
  const styles = useStyleReferenceTemplates(undefined, family);
  const { data, isPending, isError, hasNextPage, isFetching, fetchNextPage, refetch } = styles;
  return {
    choices: joinPages(data?.pages, ({ items }) => items)
      .filter(({ kind }) => kind === 'STYLE_REF')
      .map(choiceFromStyle),
    families,
    family,
    setFamily,
    isLoading: isPending,
    isLoadingMore: styles.isFetchingNextPage,
    hasFailed: isError,
    retry: () => void refetch(),
    loadMore: () => hasNextPage && !isFetching && fetchNextPage(),
  };
}

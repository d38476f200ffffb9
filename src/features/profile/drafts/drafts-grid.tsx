import { useLingui } from '@lingui/react';
import { useFocusEffect, useNavigation } from 'expo-router/react-navigation';
import { PaintBrushIcon } from 'phosphor-react-native/src/icons/PaintBrush';
import { useCallback, useState } from 'react';
import { Pressable, useWindowDimensions, View } from 'react-native';

import { EmptyState } from '@/components/ui/empty-state';
import { ListEnd } from '@/components/ui/list-footer';
import { PillAction } from '@/components/ui/pill-action';
import { Typography } from '@/components/ui/typography';
import { beginCreation } from '@/features/creation/begin-creation';
import { useCatalog } from '@/features/product/catalog-metadata';
import { useDesignStore } from '@/features/quick-design/design-store';
import type { DraftIndexEntry } from '@/features/quick-design/drafts/draft-schema';
import { getDraftList } from '@/features/quick-design/drafts/draft-storage';
import { openDesign } from '@/features/quick-design/open-design';
import { formatTimeAgo } from '@/lib/dates';
import { useAge } from '@/lib/i18n/use-age';
import { useOneRun } from '@/lib/one-run';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import {
  GRID_GAP,
  GRID_PADDING,
  inWholePixels,
  resolveProfileGridColumnCount,
  resolveProfileGridItemSize,
} from '../profile-grid';
import { DraftManageSheet } from './draft-manage-sheet';
import { DraftThumbnail } from './draft-thumbnail';

/** The designs that the workbench keeps on this phone. It scrolls with the page around it. */
export function DraftsGrid() {
  const { _ } = useLingui();
  const { width } = useWindowDimensions();
  const [drafts, setDrafts] = useState(getDraftList);
  const [managedId, setManagedId] = useState<string | null>(null);
  const { categories } = useCatalog();
  const navigation = useGuardedNavigation();
  const screen = useNavigation();
  const reload = () => setDrafts(getDraftList());
  useFocusEffect(useCallback(() => setDrafts(getDraftList()), []));

  const open = useOneRun(async (id: string) => {
    // A second tap, while the workbench slides in, would empty the design that it opens.
    if (!screen.isFocused()) return;
    const isOpen = await openDesign(() => useDesignStore.getState().restoreFromDraft(id));
    if (isOpen) navigation.push('/quick-design');
  });

  if (drafts.length === 0) {
    return (
      <EmptyState
        className="grow-0 py-10"
        description={_('drfHnt' /* The drafts you save are kept here */)}
        icon={PaintBrushIcon}
        title={_('0dL8co' /* No drafts yet */)}
      >
        <PillAction onPress={() => beginCreation({ intent: 'customize-product' })}>
          {_('Ep_4dY' /* Customize Product */)}
        </PillAction>
      </EmptyState>
    );
  }
  const categoryOf = ({ category }: DraftIndexEntry) =>
    categories.find(({ slug }) => slug === category)?.label ?? category;
  const cellWidth = inWholePixels(
    resolveProfileGridItemSize(width, resolveProfileGridColumnCount(width)),
  );
  const managed = drafts.find(({ id }) => id === managedId);
  return (
    <View>
      <View
        className="flex-row flex-wrap"
        style={{ gap: GRID_GAP, paddingHorizontal: GRID_PADDING, paddingTop: GRID_GAP }}
      >
        {drafts.map((draft) => (
          <DraftCell
            category={categoryOf(draft)}
            draft={draft}
            key={draft.id}
            onLongPress={() => setManagedId(draft.id)}
            onPress={() => open(draft.id)}
            width={cellWidth}
          />
        ))}
      </View>
      <ListEnd />
      <DraftManageSheet
        category={managed ? categoryOf(managed) : ''}
        draft={managed}
        onClose={() => setManagedId(null)}
        onUpdated={reload}
      />
    </View>
  );
}

type DraftCellProps = {
  draft: DraftIndexEntry;
  category: string;
  width: number;
  onPress: () => void;
  onLongPress: () => void;
};

function DraftCell({ draft, category, width, onPress, onLongPress }: DraftCellProps) {
  const age = useAge(() => formatTimeAgo(draft.updatedAt));
  return (
    <Pressable
      className="active:opacity-pressed"
      onLongPress={onLongPress}
      onPress={onPress}
      role="button"
      style={{ width }}
      testID="draft-cell"
    >
      <DraftThumbnail draft={draft} />
      <View className="px-0.5 pt-2 pb-1">
        <Typography className="text-sm" numberOfLines={1} weight="medium">
          {draft.name || category}
        </Typography>
        <Typography className="text-xs text-muted-foreground" numberOfLines={1}>
          {age}
        </Typography>
      </View>
    </Pressable>
  );
}

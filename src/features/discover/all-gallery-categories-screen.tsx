import { useLingui } from '@lingui/react';
import { useRouter } from 'expo-router';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { ListIcon } from 'phosphor-react-native/src/icons/List';
import { type ReactNode, useState } from 'react';
import { Pressable, View } from 'react-native';
import Animated, { useAnimatedRef } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import Sortable from 'react-native-sortables';

import { ariaState } from '@/components/ui/accessibility-state';
import { AppBar } from '@/components/ui/app-bar';
import { BackAction } from '@/components/ui/back-action';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { FlashList } from '@/components/ui/list';
import { LoadError } from '@/components/ui/load-error';
import { useMoveActions } from '@/components/ui/move-actions';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { showError, showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { useSaveMyGalleryCategoryOrder } from '@/features/gallery/feeds/mutations';
import type { GalleryCategory } from '@/features/gallery/feeds/schema';
import { queryView } from '@/lib/query-view';
import { openTab } from '@/navigation/open-tab';

import { useOrderedCategories } from './ordered-categories';

type Edit = {
  /** The order on the server when the edit began. Each edit has its own array, which identifies it. */
  from: readonly GalleryCategory[];
  order: readonly GalleryCategory[];
};

const keysOf = (categories: readonly GalleryCategory[]) => categories.map(({ key }) => key);

export function AllGalleryCategoriesScreen() {
  const { _ } = useLingui();
  const router = useRouter();
  const { top } = useSafeAreaInsets();
  const { categories, categoryQuery, isSignedIn } = useOrderedCategories();
  const { mutateAsync: saveOrder, isPending: isSaving } = useSaveMyGalleryCategoryOrder();
  const [edit, setEdit] = useState<Edit | null>(null);

  const save = async ({ from, order }: Edit) => {
    // Meanwhile the user may have moved more, or cancelled and begun anew. That must not get lost.
    const endThisEdit = () =>
      setEdit((current) => {
        if (current?.from !== from) return current;
        return current.order === order ? null : { ...current, from: order };
      });
    const keys = keysOf(order);
    // Compared with the order when the edit began, because a newer one may have arrived since.
    if (keys.join('\n') === keysOf(from).join('\n')) return endThisEdit();
    try {
      await saveOrder(keys);
      endThisEdit();
      showToast(_('Y2llTV' /* Categories reordered */));
    } catch {
      showError(_('0wZon9' /* Save failed, please try again */));
    }
  };

  return (
    <View className="flex-1 bg-background" style={{ paddingTop: top }}>
      {edit ? (
        <CategoriesAppBar
          leading={
            <BarAction
              accessibilityLabel={_('v7Fno6' /* Cancel and keep the categories as they were */)}
              className="text-muted-foreground"
              edge="leading"
              onPress={() => setEdit(null)}
              testID="all-gallery-categories-cancel"
            >
              {_('jxD-iQ' /* Cancel */)}
            </BarAction>
          }
          subtitle={_(
            'Ffh265' /* Press and hold a category, then drag it to change the order on Discover */,
          )}
          title={_('tjYVF7' /* Reorder */)}
          trailing={
            <BarAction
              accessibilityLabel={_('PC6jjK' /* Save the order of categories */)}
              className={isSaving ? 'text-tertiary-foreground' : 'text-content-brand'}
              disabled={isSaving}
              edge="trailing"
              isStrong
              onPress={() => save(edit)}
              testID="all-gallery-categories-done"
            >
              {isSaving ? _('_rcORK' /* Saving */) : _('YKFpnB' /* Done */)}
            </BarAction>
          }
        />
      ) : (
        <CategoriesAppBar
          leading={<BackAction onPress={router.back} />}
          subtitle={_('XzqreR' /* Pick a category you like */)}
          title={_('zYyCyW' /* All categories */)}
          trailing={
            isSignedIn &&
            categories.length > 1 && (
              <BarAction
                accessibilityLabel={_('dBrj_5' /* Edit the order of categories */)}
                className="text-content-brand"
                edge="trailing"
                onPress={() => setEdit({ from: [...categories], order: categories })}
                testID="all-gallery-categories-edit"
              >
                {_('tgKp_a' /* Edit */)}
              </BarAction>
            )
          }
        />
      )}
      {edit ? (
        <ReorderList
          categories={edit.order}
          onChange={(order) => setEdit((current) => current && { ...current, order })}
        />
      ) : (
        <CategoryList categories={categories} query={categoryQuery} />
      )}
    </View>
  );
}

type CategoriesAppBarProps = {
  title: string;
  subtitle: string;
  leading: ReactNode;
  trailing: ReactNode;
};

const CategoriesAppBar = ({ title, subtitle, leading, trailing }: CategoriesAppBarProps) => (
  <AppBar className="gap-1 py-1" testID="all-gallery-categories-app-bar">
    {leading}
    <View className="min-w-0 flex-1">
      <Typography className="text-lg" numberOfLines={1} role="heading" weight="bold">
        {title}
      </Typography>
      <Typography className="text-xs text-muted-foreground">{subtitle}</Typography>
    </View>
    {trailing}
  </AppBar>
);

type BarActionProps = {
  accessibilityLabel: string;
  className: string;
  /** Its words line up with the content below. */
  edge: 'leading' | 'trailing';
  disabled?: boolean;
  isStrong?: boolean;
  onPress: () => void;
  testID: string;
  children: string;
};

const BarAction = ({ className, edge, disabled, isStrong, children, ...props }: BarActionProps) => (
  <Pressable
    {...ariaState({ disabled, busy: disabled })}
    className={cn(
      'justify-center rounded-full px-3 py-1.5 active:bg-surface-pressed',
      edge === 'leading' ? '-ml-2' : '-mr-2',
    )}
    disabled={disabled}
    hitSlop={8}
    role="button"
    {...props}
  >
    <Typography className={cn('text-sm', className)} weight={isStrong ? 'semibold' : 'medium'}>
      {children}
    </Typography>
  </Pressable>
);

type CategoryListProps = {
  categories: GalleryCategory[];
  query: ReturnType<typeof useOrderedCategories>['categoryQuery'];
};

function CategoryList({ categories, query }: CategoryListProps) {
  const { bottom } = useSafeAreaInsets();
  return (
    <FlashList
      ListEmptyComponent={<CategoryListState query={query} />}
      contentContainerStyle={{ paddingTop: 4, paddingBottom: bottom + 24 }}
      data={categories}
      keyExtractor={({ key }) => key}
      renderItem={({ item }) => <CategoryRow category={item} />}
      testID="all-gallery-categories"
    />
  );
}

function CategoryRow({ category: { key, name } }: { category: GalleryCategory }) {
  const { _ } = useLingui();
  return (
    <Pressable
      accessibilityLabel={_('vwCatg' /* View category {0} */, { 0: name })}
      className="min-h-14 flex-row items-center gap-3 px-4 active:bg-surface-pressed"
      onPress={() => openTab({ pathname: '/(tabs)/discover', params: { category: key } })}
      role="button"
    >
      <Typography className="flex-1" numberOfLines={1} weight="medium">
        {name}
      </Typography>
      <Icon as={CaretRightIcon} className="text-muted-foreground" />
    </Pressable>
  );
}

function CategoryListState({ query }: Pick<CategoryListProps, 'query'>) {
  const { _ } = useLingui();
  const view = queryView(query);
  if (view === 'loading') {
    return (
      <SkeletonPulseGroup>
        {Array.from({ length: 8 }, (_row, index) => (
          <View key={index} className="min-h-14 justify-center px-4">
            <Skeleton className="h-5 w-32" />
          </View>
        ))}
      </SkeletonPulseGroup>
    );
  }
  if (view !== 'ready') {
    return <LoadError onRetry={query.refetch} title={_('gJZlUM' /* Couldn't load categories */)} />;
  }
  return (
    <Typography align="center" className="px-8 py-24 text-muted-foreground">
      {_('vh0dCk' /* No categories yet */)}
    </Typography>
  );
}

type ReorderListProps = {
  categories: readonly GalleryCategory[];
  onChange: (categories: GalleryCategory[]) => void;
};

function ReorderList({ categories, onChange }: ReorderListProps) {
  const { bottom } = useSafeAreaInsets();
  const scrollView = useAnimatedRef<Animated.ScrollView>();
  return (
    <Animated.ScrollView
      ref={scrollView}
      contentContainerStyle={{ paddingTop: 4, paddingBottom: bottom + 24 }}
      testID="all-gallery-categories-reorder-scroll"
    >
      <Sortable.Grid
        activeItemScale={1.03}
        activeItemShadowOpacity={0.18}
        columns={1}
        data={[...categories]}
        dragActivationDelay={180}
        enableActiveItemSnap={false}
        hapticsEnabled={false}
        keyExtractor={({ key }) => key}
        overDrag="vertical"
        onDragEnd={({ data }) => onChange(data)}
        renderItem={({ item, index }) => (
          <ReorderRow categories={categories} category={item} index={index} onChange={onChange} />
        )}
        rowGap={4}
        scrollableRef={scrollView}
      />
    </Animated.ScrollView>
  );
}

type ReorderRowProps = ReorderListProps & { category: GalleryCategory; index: number };

function ReorderRow({ categories, category, index, onChange }: ReorderRowProps) {
  const { _ } = useLingui();
  const moveActions = useMoveActions(categories, index, onChange);
  const { key, name } = category;
  const position = index + 1;
  return (
    <View
      {...moveActions}
      accessible
      accessibilityLabel={_('yhLvhy' /* {0}, position {1}, press and hold to drag */, {
        0: name,
        1: position,
      })}
      className="min-h-14 flex-row items-center gap-3 bg-background px-4"
      testID={`all-gallery-categories-reorder-row-${key}`}
    >
      <Typography
        className="w-6 text-xs text-muted-foreground"
        style={{ fontVariant: ['tabular-nums'] }}
      >
        {position}
      </Typography>
      <Typography className="flex-1" numberOfLines={1} weight="medium">
        {name}
      </Typography>
      <Icon as={ListIcon} className="text-muted-foreground" />
    </View>
  );
}

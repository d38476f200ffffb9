import { useLingui } from '@lingui/react';
import { TrashIcon } from 'phosphor-react-native/src/icons/Trash';
import { Pressable, ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { confirm } from '@/components/ui/alert-dialog';
import { Chip, ChipLabel } from '@/components/ui/chip';
import { Icon } from '@/components/ui/icon';
import { Panel } from '@/components/ui/panel';
import { Typography } from '@/components/ui/typography';

import { useDeleteSearchHistory } from './mutations';
import { useHotKeywords, useSearchHistory } from './queries';
import type { SearchHistoryEntry } from './schema';

type PickKeyword = { onPickKeyword: (keyword: string) => void };

/** What was searched for before, by this user and by everybody. */
export function SearchDiscover({ onPickKeyword }: PickKeyword) {
  const { _ } = useLingui();
  const { bottom } = useSafeAreaInsets();
  const historyQuery = useSearchHistory();
  const history = historyQuery.data?.items ?? [];
  const hot = useHotKeywords().data?.items ?? [];
  // Coming later, the history would push the keywords away from under the finger.
  const isHistoryNext = historyQuery.isLoading && historyQuery.failureCount === 0;
  return (
    <ScrollView
      className="flex-1"
      contentContainerClassName="gap-section-gap px-page-gutter pt-4"
      contentContainerStyle={{ paddingBottom: bottom + 24 }}
      keyboardShouldPersistTaps="handled"
    >
      {history.length > 0 && <History entries={history} onPickKeyword={onPickKeyword} />}
      {hot.length > 0 && !isHistoryNext && (
        <View className="gap-3">
          <Heading>{_('F4tcZq' /* Suggested */)}</Heading>
          <Panel compact className="flex-row flex-wrap p-0 py-1">
            {hot.map(({ keyword }, index) => (
              <HotRow
                key={`${keyword}-${index}`}
                keyword={keyword}
                onPress={() => onPickKeyword(keyword)}
              />
            ))}
          </Panel>
        </View>
      )}
    </ScrollView>
  );
}

const Heading = ({ children }: { children: string }) => (
  <Typography className="text-base" role="heading" weight="bold">
    {children}
  </Typography>
);

function History({ entries, onPickKeyword }: PickKeyword & { entries: SearchHistoryEntry[] }) {
  const { _ } = useLingui();
  const { mutate: remove } = useDeleteSearchHistory();

  const confirmClear = () =>
    confirm({
      title: _('pIBfoz' /* Clear all history? */),
      message: _('EhIcDs' /* This cannot be undone */),
      label: _('qJPjL1' /* Clear */),
      isDestructive: true,
      onConfirm: () => remove({ all: true }),
    });
  const confirmRemove = (id: string) =>
    confirm({
      title: _('aZPzGg' /* Delete this entry? */),
      label: _('tGxdbR' /* Delete */),
      isDestructive: true,
      onConfirm: () => remove({ id }),
    });

  return (
    <View className="gap-3">
      <View className="flex-row items-center justify-between">
        <Heading>{_('JOJoBi' /* History */)}</Heading>
        <Pressable
          accessibilityLabel={_('Ok10wQ' /* Clear history */)}
          className="size-7 items-center justify-center active:opacity-pressed"
          hitSlop={10}
          onPress={confirmClear}
          role="button"
        >
          <Icon as={TrashIcon} className="text-muted-foreground" />
        </Pressable>
      </View>
      <View className="flex-row flex-wrap gap-x-2 gap-y-3">
        {entries.map(({ id, keyword }) => (
          <Chip
            className="min-h-9 rounded-full bg-card px-3.5"
            key={id}
            onLongPress={() => confirmRemove(id)}
            onPress={() => onPickKeyword(keyword)}
            variant="secondary"
          >
            <ChipLabel className="text-foreground" numberOfLines={1}>
              {keyword}
            </ChipLabel>
          </Chip>
        ))}
      </View>
    </View>
  );
}

/** Half a line wide, so that they stand in two columns. */
const HotRow = ({ keyword, onPress }: { keyword: string; onPress: () => void }) => (
  <Pressable
    className="min-h-12 w-1/2 justify-center px-4 active:opacity-pressed"
    onPress={onPress}
    role="button"
  >
    <Typography className="text-sm" numberOfLines={1}>
      {keyword}
    </Typography>
  </Pressable>
);

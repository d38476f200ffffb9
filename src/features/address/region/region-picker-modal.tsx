/*
 * Lets people choose a region level by level, or take over the one where the phone is.
 * `RegionPickerModal` locates the phone when the sheet opens and turns the initial names into a
 * starting path. `RegionChoice` walks on from that path through tabs, search and grouped rows,
 * with `useRegionChoice` holding the path and the open level. Both ways end in `finish`, which
 * reports the region and closes the sheet.
 */
import { useLingui } from '@lingui/react';
import { CheckIcon } from 'phosphor-react-native/src/icons/Check';
import { type ComponentRef, useEffect, useEffectEvent, useRef, useState } from 'react';
import { Pressable, View } from 'react-native';

import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { cn } from '@/components/ui/class-names';
import { DoubleTapShield } from '@/components/ui/double-tap-shield';
import { Icon } from '@/components/ui/icon';
import { SearchField } from '@/components/ui/search-field';
import { SheetHeader } from '@/components/ui/sheet-header';
import { Spinner } from '@/components/ui/spinner';
import { showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';

import {
  ensureFineLocationPermission,
  type LocatedRegion,
  useLocateAddress,
} from '../places/location';
import { regionParts } from '../schema';
import type { District } from './district-tree';
import { groupByInitial } from './initials';
import { LocationLine } from './location-line';
import { PopularCities } from './popular-cities';
import { useRegionChoice } from './use-region-choice';

type Name = string | null;
type OnConfirm = (province: string, city?: Name, district?: Name, street?: Name) => void;

type RegionPickerModalProps = {
  visible: boolean;
  onClose: () => void;
  /** Gets only the levels that the region has. */
  onConfirm: OnConfirm;
  initialProvince?: Name;
  initialCity?: Name;
  initialDistrict?: Name;
  initialStreet?: Name;
};

export function RegionPickerModal({
  visible,
  onClose,
  onConfirm,
  initialProvince,
  initialCity,
  initialDistrict,
  initialStreet,
}: RegionPickerModalProps) {
  const { _ } = useLingui();
  // Kept when the sheet closes, so a later opening shows it at once and does not locate again by
  // itself.
  const [located, setLocated] = useState<LocatedRegion>();
  const { locate, isLocating } = useLocateAddress();

  // Runs unasked, so a refusal or a failure shows no message. The result is dropped when the sheet
  // has closed in the meantime.
  const locateSilently = useEffectEvent(async (isOpen: () => boolean) => {
    if (located) return;
    const region = await locate();
    if (region && region !== 'denied' && isOpen()) setLocated(region);
  });
  // Each opening has its own `isOpen` flag. A slow answer from an earlier opening therefore finds
  // its flag false, even if the sheet is open again.
  useEffect(() => {
    if (!visible) return;
    let isOpen = true;
    const start = setTimeout(() => locateSilently(() => isOpen));
    return () => {
      isOpen = false;
      clearTimeout(start);
    };
  }, [visible]);

  // Makes sure of the permission first, and a failed permission request counts as denied. Denial
  // ends quietly here; only a locating attempt without a result shows the toast.
  const locateOnRequest = async () => {
    if ((await ensureFineLocationPermission().catch(() => 'denied')) === 'denied') return;
    const region = await locate();
    if (region && region !== 'denied') setLocated(region);
    else if (!region) {
      const text = _('37D07k' /* Location failed, please select region manually */);
      showToast({ text, preset: 'info' });
    }
  };
  // Shared by the located region and the manual choice, so both report first and close afterwards.
  const finish: OnConfirm = (...region) => {
    onConfirm(...region);
    onClose();
  };
  const initial = [initialProvince, initialCity, initialDistrict, initialStreet];
  // Keeps the names up to the first gap, because a lower level means nothing without those above
  // it. `findIndex` gives 2 for a province and city without a district, so two names remain. With
  // all four present it gives -1, which `>>> 0` turns into 4294967295, and `slice` keeps
  // everything.
  const known = initial.slice(0, initial.findIndex((name) => !name) >>> 0) as string[];
  // Setting state during render is fine here because the joined names are compared first: `known`
  // is a new array on each render, and comparing the arrays themselves would loop. The joined
  // names are also the key of `RegionChoice`, so a new start mounts it afresh with the new path.
  const [start, setStart] = useState(known);
  // While it slides away, the sheet still shows what was chosen.
  if (visible && start.join() !== known.join()) setStart(known);
  // The defaults let the location line render before anything is located. Missing lower levels are
  // passed on as null.
  const { province = '', city, district, street } = located ?? {};
  return (
    <BottomSheet
      accessibilityLabel={_('gTL79s' /* Select region */)}
      onClose={onClose}
      snapPoint="75%"
      visible={visible}
    >
      <SheetHeader onClose={onClose} title={_('gTL79s' /* Select region */)} />
      <LocationLine
        isLocating={isLocating}
        located={regionParts(located ?? {}).join(' ')}
        onApply={() => finish(province, city || null, district || null, street || null)}
        onLocate={locateOnRequest}
      />
      <RegionChoice
        key={start.join()}
        onConfirm={([first = '', ...below]) => finish(first, ...below)}
        start={start}
      />
    </BottomSheet>
  );
}

type RegionChoiceProps = { start: string[]; onConfirm: (path: string[]) => void };

/**
 * Reads `start` when mounted and relies on its key for a new one. The search text lives here,
 * apart from the path, and is cleared when a tab is opened or a district chosen.
 */
function RegionChoice({ start, onConfirm }: RegionChoiceProps) {
  const { _ } = useLingui();
  const choice = useRegionChoice(start, onConfirm);
  const { path, level, list, isLoading, levelCount } = choice;
  const [search, setSearch] = useState('');
  // Without data this is an empty list, which shows the text for nothing found once loading is
  // over.
  const groups = groupByInitial(list?.data ?? [], search);

  const scroller = useRef<ComponentRef<typeof BottomSheetScrollView>>(null);
  // Compares names, not codes, because the path consists of names.
  const isChosen = ({ name }: District) => name === path[level];
  /** Begins at what was chosen before; above the provinces stand the popular cities. */
  const showChosen = (top: number) => {
    // Called from the layout of the group that holds the chosen district, since its position is
    // not known earlier. During a search the list stays where it is.
    if (level > 0 && !search) scroller.current?.scrollTo({ y: top, animated: false });
  };
  const searchFor = (text: string) => {
    setSearch(text);
    // Results may be much shorter than the list before, so a changed search starts at the top.
    scroller.current?.scrollTo({ y: 0, animated: false });
  };
  // The scroll view sits under a key of the level, so another level gets a new one instead of
  // inheriting the scroll position. A tab whose level has no name yet asks for a selection.
  return (
    <>
      <View className="mx-panel-inset flex-row gap-4 border-b border-border" role="tablist">
        {Array.from({ length: levelCount }, (_level, index) => (
          <TabHeader
            isOpen={index === level}
            key={index}
            name={path[index] ?? _('sXuBZw' /* Please select */)}
            onPress={() => {
              // Opening a tab clears the search, because a text typed for one level would hide the
              // districts of another.
              choice.open(index);
              setSearch('');
            }}
          />
        ))}
      </View>
      <View className="flex-row px-panel-inset py-3">
        <SearchField
          onChangeText={searchFor}
          onClear={() => searchFor('')}
          placeholder={_('r6acDk' /* Search */)}
          testID="region-search"
          value={search}
        />
      </View>
      {isLoading ? (
        <View className="flex-1 items-center pt-12">
          <Spinner />
        </View>
      ) : (
        <DoubleTapShield className="flex-1" key={level}>
          <BottomSheetScrollView
            ref={scroller}
            className="flex-1"
            contentContainerClassName="px-panel-inset pb-4"
          >
            {level === 0 && !search && <PopularCities onChoose={choice.choosePopular} />}
            {groups.map(([initial, districts]) => (
              <View
                key={initial}
                onLayout={({ nativeEvent }) => {
                  if (districts.some(isChosen)) showChosen(nativeEvent.layout.y);
                }}
              >
                <Typography className="pt-3 text-xs text-muted-foreground" weight="semibold">
                  {initial}
                </Typography>
                {districts.map((district) => (
                  <DistrictRow
                    isChosen={isChosen(district)}
                    key={district.adcode}
                    name={district.name}
                    onPress={() => {
                      choice.choose(district.name);
                      setSearch('');
                    }}
                  />
                ))}
              </View>
            ))}
            {groups.length === 0 && (
              <Typography align="center" className="py-12" color="muted">
                {_('k_jHtL' /* Nothing found. Clear the search and look under the first … */)}
              </Typography>
            )}
          </BottomSheetScrollView>
        </DoubleTapShield>
      )}
    </>
  );
}

type TabHeaderProps = { name: string; isOpen: boolean; onPress: () => void };

/**
 * Only closed tabs may shrink, so long names are cut there first while the open tab keeps its
 * width. The transparent border holds the place of the coloured one, so the text does not move
 * when a tab opens.
 */
function TabHeader({ name, isOpen, onPress }: TabHeaderProps) {
  return (
    <Pressable
      aria-selected={isOpen}
      className={cn(
        'min-h-12 justify-center border-b-2',
        isOpen ? 'border-content-brand' : 'shrink border-transparent',
      )}
      onPress={onPress}
      role="tab"
    >
      <Typography
        className={cn('text-sm', isOpen && 'text-content-brand')}
        numberOfLines={1}
        weight={isOpen ? 'semibold' : 'normal'}
      >
        {name}
      </Typography>
    </Pressable>
  );
}

type DistrictRowProps = { name: string; isChosen: boolean; onPress: () => void };

/**
 * The name may shrink, which leaves room for the check mark beside a long one.
 */
function DistrictRow({ name, isChosen, onPress }: DistrictRowProps) {
  return (
    <Pressable
      aria-selected={isChosen}
      className="min-h-12 flex-row items-center justify-between active:opacity-pressed"
      onPress={onPress}
      role="button"
    >
      <Typography
        className={cn('shrink text-base', isChosen && 'text-content-brand')}
        weight={isChosen ? 'semibold' : 'normal'}
      >
        {name}
      </Typography>
      {isChosen && <Icon as={CheckIcon} className="text-content-brand" weight="bold" />}
    </Pressable>
  );
}

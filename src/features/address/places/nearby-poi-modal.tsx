/*
 * Shows a sheet with a searchable list of nearby places and hands the chosen one to the caller as
 * address parts. `NearbyPlaces` gets its data from `useNearbyPlaces` and passes a tapped place up
 * to `NearbyPoiModal`. There the township is looked up from the coordinates before `onSelect` and
 * `onClose` run. The tapped row shows a spinner during that lookup.
 */
import { useLingui } from '@lingui/react';
import { MapPinIcon } from 'phosphor-react-native/src/icons/MapPin';
import { useState } from 'react';
import { Pressable, View } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';

import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { EmptyState } from '@/components/ui/empty-state';
import { SearchField } from '@/components/ui/search-field';
import { SheetHeader } from '@/components/ui/sheet-header';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import { useNewest } from '@/lib/use-newest';
import type { MapPlace } from '@/platform/map';

import { describePlace } from './location';
import { useNearbyPlaces } from './nearby-places';

/** What the place does not tell is an empty text. */
export type NearbyPoiSelection = Record<
  'name' | 'address' | 'province' | 'city' | 'district' | 'street',
  string
>;

type NearbyPoiModalProps = {
  visible: boolean;
  onClose: () => void;
  onSelect: (place: NearbyPoiSelection) => void;
};

/** Offers the places around the phone as the detail of an address. */
export function NearbyPoiModal({ visible, onClose, onSelect }: NearbyPoiModalProps) {
  const { _ } = useLingui();
  const title = _('iSMabs' /* Nearby addresses */);
  // Read through a function because `choose` waits for a lookup, and the `visible` of its own
  // render may be out of date by then.
  const isOpen = useNewest(visible);
  const choose = async (place: MapPlace) => {
    // The lookup only adds the street. Without coordinates, or when it fails, `address` is
    // undefined and the choice still goes through with an empty street.
    const address = place.location && (await describePlace(place.location).catch(() => undefined));
    // Whoever has closed the sheet meanwhile wants nothing from it.
    if (!isOpen()) return;
    onSelect({
      name: place.name,
      address: place.address ?? '',
      province: place.provinceName ?? '',
      city: place.cityName ?? '',
      district: place.adName ?? '',
      street: address?.township ?? '',
    });
    // Closing comes after `onSelect`, so the caller has the place before the sheet is told to go.
    onClose();
  };
  return (
    <BottomSheet accessibilityLabel={title} onClose={onClose} snapPoint="65%" visible={visible}>
      <SheetHeader onClose={onClose} title={title} />
      <NearbyPlaces onChoose={choose} />
    </BottomSheet>
  );
}

/**
 * Keeps the typed text apart from the search: the field follows each keystroke at once, while the
 * hook decides when to search.
 */
function NearbyPlaces({ onChoose }: { onChoose: (place: MapPlace) => void }) {
  const { _ } = useLingui();
  const { places, problem, isSearching, isLocating, searchWhileTyping } = useNearbyPlaces();
  const [text, setText] = useState('');
  // Clearing the field also comes through here with an empty text, which brings back the usual
  // nearby places.
  const search = (changed: string) => {
    setText(changed);
    searchWhileTyping(changed);
  };
  // Set by the first tap and not reset here, so a mounted list takes one choice. Rows compare it
  // by object identity, so a newer result with new objects shows no spinner.
  const [chosen, setChosen] = useState<MapPlace>();
  const choose = (place: MapPlace) => {
    // The street of the first one is still being looked up.
    if (chosen) return;
    setChosen(place);
    onChoose(place);
  };
  // A problem takes precedence over the list. The skeleton appears only while there are no places
  // at all, so a later search leaves the old rows in view until its answer comes. Rows fade in 30
  // ms apart: the first at once, the fifth after 120 ms.
  return (
    <>
      <View className="flex-row px-panel-inset pb-3">
        <SearchField
          editable={!isLocating}
          onChangeText={search}
          onClear={() => search('')}
          placeholder={_('5kC0i2' /* Search nearby addresses */)}
          testID="nearby-search"
          value={text}
        />
      </View>
      {problem ? (
        <EmptyState
          icon={MapPinIcon}
          isOnCard
          title={
            problem === 'permission'
              ? _('k8ghfs' /* Precise location is needed to show what is nearby */)
              : _('X-FPBF' /* Couldn't load nearby addresses */)
          }
        />
      ) : isSearching && places.length === 0 ? (
        <SkeletonList />
      ) : (
        <BottomSheetScrollView className="flex-1" contentContainerClassName="px-panel-inset pb-4">
          {places.map((place, index) => (
            <Animated.View entering={FadeIn.duration(200).delay(30 * index)} key={place.id}>
              <PlaceRow isChosen={place === chosen} onPress={() => choose(place)} place={place} />
            </Animated.View>
          ))}
          {places.length === 0 && (
            <EmptyState
              icon={MapPinIcon}
              isOnCard
              title={_('BPpp9V' /* No nearby addresses found */)}
            />
          )}
        </BottomSheetScrollView>
      )}
    </>
  );
}

type PlaceRowProps = { place: MapPlace; isChosen: boolean; onPress: () => void };

/**
 * Tests the distance against undefined, not for truth, so a place at 0 still shows '0m'; without a
 * distance the address stands alone.
 */
function PlaceRow({ place, isChosen, onPress }: PlaceRowProps) {
  const { name, address, distance } = place;
  return (
    <Pressable
      className="min-h-14 flex-row items-center gap-3 border-b border-border py-2 active:opacity-pressed"
      onPress={onPress}
      role="button"
    >
      <View className="flex-1">
        <Typography className="text-base" numberOfLines={1}>
          {name}
        </Typography>
        <Typography className="text-xs text-muted-foreground" numberOfLines={1}>
          {distance === undefined ? address : `${address} · ${distance}m`}
        </Typography>
      </View>
      {isChosen && <Spinner size="sm" />}
    </Pressable>
  );
}

/**
 * Eight rows with the same minimum height as `PlaceRow`, which keeps the layout steady when the
 * places replace them.
 */
function SkeletonList() {
  return (
    <Animated.View entering={FadeIn.duration(150)} exiting={FadeOut.duration(100)}>
      <SkeletonPulseGroup className="px-panel-inset">
        {Array.from({ length: 8 }, (_row, index) => (
          <View className="min-h-14 justify-center gap-2 py-2" key={index}>
            <Skeleton className="h-4 w-2/5" />
            <Skeleton className="h-3 w-3/5" />
          </View>
        ))}
      </SkeletonPulseGroup>
    </Animated.View>
  );
}

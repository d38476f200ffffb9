/*
 * Finds places around the phone and ranks them as likely parts of an address. On mount the hook
 * asks for permission, locates the phone and searches around it; later keyword searches reuse that
 * position. Both paths filter and sort their results, then write to one `shown` state through a
 * guard that drops answers overtaken by a newer search.
 */
import { useEffect, useEffectEvent, useState } from 'react';

import { getLogger } from '@/lib/logger';
import { trackNewest } from '@/lib/track-newest';
import { useTimer } from '@/lib/use-timer';
import { map, type MapLocation, type MapPlace } from '@/platform/map';

import { findPosition, hasPreciseLocationPermission } from './location';

const NEARBY_TYPES = '190400|120000|141200|070400|070500|130000|150100|150200|150500';
const WIDENED_TYPES = `${NEARBY_TYPES}|170000|090000|060100|060400`;
/** With fewer places, the neighbourhood is too quiet for the usual types. */
const FEW_PLACES = 5;
const PAGE_SIZE = 30;
const TYPING_PAUSE_MS = 300;

/** By the first two digits of the type. Homes come first, and where parcels are taken in. */
const LIKELIEST = '12 19 14 07 17 09 06 13 15 16 10 08 11 05 20'.split(' ');
const UNLIKELY = '01 02 03 04 18 22'.split(' ');

/**
 * A lower rank comes first: '120300' gives '12' and rank 0, '190400' rank 1. Listed unlikely kinds
 * get 98, and unknown or missing codes 99.
 */
function rank({ typeCode = '' }: MapPlace): number {
  const kind = typeCode.slice(0, 2);
  const place = LIKELIEST.indexOf(kind);
  if (place >= 0) return place;
  return UNLIKELY.includes(kind) ? 98 : 99;
}

/** Only places with an address: the likeliest kind first, and of one kind the nearest. */
export const filterAndSortPois = (places: MapPlace[] = []): MapPlace[] =>
  places
    .filter(({ address }) => address)
    .sort(
      (one, other) =>
        rank(one) - rank(other) || (one.distance ?? Infinity) - (other.distance ?? Infinity) || 0,
    );

const searchNearby = (center: MapLocation, types: string) =>
  map.searchNearby({ keyword: '', center, radius: 1000, types, pageSize: PAGE_SIZE });

/**
 * The second search replaces the first result instead of adding to it. Nothing is lost from the
 * request, since the widened types include the usual ones.
 */
async function searchAround(center: MapLocation): Promise<MapPlace[]> {
  const { pois = [] } = await searchNearby(center, NEARBY_TYPES);
  if (pois.length >= FEW_PLACES) return filterAndSortPois(pois);
  return filterAndSortPois((await searchNearby(center, WIDENED_TYPES)).pois);
}

/**
 * A keyword searches all types within 3000 m. An empty one goes back to the usual types within
 * 1000 m, without widening.
 */
async function searchKeyword(center: MapLocation, keyword: string): Promise<MapPlace[]> {
  const { pois } = keyword
    ? await map.searchNearby({ keyword, center, radius: 3000, pageSize: PAGE_SIZE })
    : await searchNearby(center, NEARBY_TYPES);
  return filterAndSortPois(pois);
}

type Shown = {
  places: MapPlace[];
  isSearching: boolean;
  problem: 'permission' | 'loading' | null;
};

const logger = getLogger('UI');

/** The places around the phone, from the moment the component appears, and those of a keyword. */
export function useNearbyPlaces() {
  const [center, setCenter] = useState<MapLocation>();
  const [shown, setShown] = useState<Shown>({ places: [], isSearching: true, problem: null });
  // `trackNewest` is passed as an initializer, so React calls it on mount and the same tracker
  // serves later renders.
  const [beginSearch] = useState(trackNewest);
  const timer = useTimer();

  /** An answer that comes after a newer search began changes nothing. */
  const begin = () => {
    const isNewest = beginSearch();
    return (changes: Partial<Shown>) => {
      if (isNewest()) setShown((before) => ({ ...before, ...changes }));
    };
  };

  // The centre is set before the search ends, so typing can already start a newer search, which
  // then wins over this one.
  const open = useEffectEvent(async () => {
    const show = begin();
    try {
      if (await hasPreciseLocationPermission()) {
        const here = await findPosition();
        setCenter(here);
        show({ places: await searchAround(here), isSearching: false });
      } else {
        show({ problem: 'permission', isSearching: false });
      }
    } catch (error) {
      logger.error('Nearby POI init failed', error);
      show({ problem: 'loading', isSearching: false });
    }
  });
  // The timeout lets the cleanup cancel a start that has not run yet.
  useEffect(() => {
    const start = setTimeout(open);
    return () => clearTimeout(start);
  }, []);

  // Does nothing until a position is known. A failure ends the searching state but keeps the
  // earlier places and problem.
  const search = async (keyword: string) => {
    if (!center) return;
    const show = begin();
    show({ isSearching: true });
    try {
      const places = await searchKeyword(center, keyword);
      show({ places, problem: null, isSearching: false });
    } catch {
      show({ isSearching: false });
    }
  };
  return {
    ...shown,
    isLocating: !center && shown.isSearching,
    // Cleared text searches without the typing pause.
    searchWhileTyping(text: string) {
      const keyword = text.trim();
      timer.start(() => search(keyword), keyword ? TYPING_PAUSE_MS : 0);
    },
  };
}

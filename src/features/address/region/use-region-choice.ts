import { useEffect, useEffectEvent, useState } from 'react';

import { type District, useDistricts } from './district-tree';

/** Province, city, district and street by their places in a path of names. */
const CITY = 1;
const DISTRICT = 2;
const STREET = 3;

/** Opens where the user would go on: at the district, if there is one already. */
const firstLevel = (path: string[]) =>
  path.length < DISTRICT ? 0 : Math.min(path.length - 1, DISTRICT);

/** None as long as the division above is unknown, so that it cannot be taken for an empty list. */
function useLevelBelow(divisions: District[] | undefined, name: string | undefined) {
  const parent = divisions?.find((division) => division.name === name);
  const query = useDistricts(parent?.adcode, parent !== undefined);
  return parent && query;
}

const cityOf = (cities: District[], shortName: string) =>
  cities.find(({ name }) => name === shortName) ??
  cities.find(({ name }) => name === `${shortName}市`) ??
  cities.find(({ name }) => name.startsWith(shortName));

/** The way down from a province to whatever lies lowest there, which ends the choice. */
export function useRegionChoice(start: string[], onConfirm: (path: string[]) => void) {
  const [{ path, level, popularCity }, setChoice] = useState({
    path: start,
    level: firstLevel(start),
    /** Waits for the cities of its province. */
    popularCity: null as string | null,
  });
  const provinces = useDistricts();
  const cities = useLevelBelow(provinces.data, path[0]);
  const districts = useLevelBelow(cities?.data, path[CITY]);
  const streets = useLevelBelow(districts?.data, path[DISTRICT]);
  const lists = [provinces, cities, districts, streets];
  const list = lists[level];
  const isWaiting = level > 0 && path.length === level && list?.isSuccess;

  if (isWaiting && level === CITY) {
    const [first, ...others] = list.data;
    const city = popularCity ? cityOf(list.data, popularCity) : others.length === 0 && first;
    // Nobody needs to be asked for the only city.
    if (city) setChoice({ path: [...path, city.name], level: DISTRICT, popularCity: null });
  }

  const confirm = useEffectEvent(() => onConfirm(path));
  const isAtEnd = isWaiting && !popularCity && list.data.length === 0;
  useEffect(() => {
    if (isAtEnd) confirm();
  }, [isAtEnd]);

  return {
    path,
    level,
    list,
    /** Also while a list above is on its way, and when there is nothing left to choose. */
    isLoading: isAtEnd || lists.slice(0, level + 1).some((query) => query?.isLoading),
    /** Streets are only offered where there are some. */
    levelCount: Math.min(path.length + 1, streets?.data?.length || level === STREET ? 4 : 3),
    open: (next: number) =>
      setChoice({ path, level: next, popularCity: next === 0 ? null : popularCity }),
    choose(name: string) {
      const below = lists[level + 1];
      // Whoever comes back to a list that did not load wants to see it tried again.
      if (path[level] === name && below?.isError) void below.refetch();
      const chosen = [...path.slice(0, level), name];
      setChoice({ path: chosen, level: Math.min(level + 1, STREET), popularCity: null });
      if (level === STREET) onConfirm(chosen);
    },
    choosePopular(shortName: string, province: string) {
      if (!provinces.data?.some(({ name }) => name === province)) return;
      setChoice({ path: [province], level: CITY, popularCity: shortName });
    },
  };
}

/*
 * Turns a path, parameters and a schema into the options of a list that pages by cursor. Each
 * fetch builds the request, checks the answer and hands it to `onPage` before the page is
 * returned.
 */
import type { QueryKey } from '@tanstack/react-query';
import type { z } from 'zod';

import { cursorPages } from '@/data/paging';
import { checkData } from '@/data/read-data';
import { retryUnlessGone } from '@/lib/query-client';

import { galleryGet } from './api';

type GalleryPages<Key extends QueryKey, Schema extends z.ZodType> = {
  queryKey: Key;
  /** Built when the list is asked for, since an id may still be missing before. */
  path: () => string;
  params?: () => Record<string, string>;
  page: Schema;
  enabled?: boolean;
  onPage?: (page: z.output<Schema>) => void;
};

export const galleryPages = <
  Key extends QueryKey,
  Schema extends z.ZodType<{ nextCursor?: string | null }>,
>({
  queryKey,
  path,
  params,
  page,
  enabled,
  onPage,
}: GalleryPages<Key, Schema>) => ({
  ...cursorPages({
    queryKey,
    enabled,
    fetchPage: async (from): Promise<z.output<Schema>> => {
      // What the pager adds is spread last, so it wins over a parameter of the same name. With
      // neither, `galleryGet` gets undefined and not an empty object.
      const query = params || from ? { ...params?.(), ...from } : undefined;
      const answer = checkData(page, await galleryGet(path(), query));
      onPage?.(answer);
      return answer;
    },
  }),
  retry: retryUnlessGone,
});

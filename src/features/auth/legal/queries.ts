/*
 * Loads the legal documents and their list through the query cache. Both hooks take the current
 * locale and use it twice, in the query key and in the Accept-Language header. The two must stay
 * the same, or a text would be kept under a language in which it was not asked for.
 */
import { useLingui } from '@lingui/react';
import { useQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { readData } from '@/data/read-data';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';
import { retryUnlessGone } from '@/lib/query-client';

const documentSchema = z.object({
  title: z.string(),
  subtitle: z.string().nullish(),
  /** Both days are shown as they come. */
  effectiveDate: z.string(),
  lastUpdated: z.string(),
  content: z.string(),
});

/**
 * 30 × 60,000 ms are thirty minutes, in which a cached text is not fetched again when a screen
 * opens.
 */
const STALE_TIME = 30 * 60_000;

/**
 * Each key extends a shorter one, so that a short key matches all below it: ['legal', 'detail']
 * covers ['legal', 'detail', 'terms', 'en'].
 */
export const legalKeys = {
  all: ['legal'],
  list: () => [...legalKeys.all, 'list'],
  details: () => [...legalKeys.all, 'detail'],
  detail: (slug: string) => [...legalKeys.details(), slug],
} as const;

type Request = { signal: AbortSignal; language: string };

const inLanguage = ({ signal, language }: Request) => ({
  signal,
  headers: { 'Accept-Language': language },
});

const fetchLegalDoc = (slug: string, request: Request) =>
  readData(documentSchema, apiClient.get(apiPath`/metadata/legal/${slug}`, inLanguage(request)));

const fetchLegalList = (request: Request) =>
  readData(z.array(z.unknown()), apiClient.get('/metadata/legal', inLanguage(request)));

/** The language stands behind the key, so that a change of language loads the other text. */
export function useLegalDoc(slug: string) {
  const language = useLingui().i18n.locale;
  return useQuery({
    queryKey: [...legalKeys.detail(slug), language],
    queryFn: ({ signal }) => fetchLegalDoc(slug, { signal, language }),
    staleTime: STALE_TIME,
    retry: retryUnlessGone,
    enabled: slug !== '',
  });
}

/** @later */
export function useLegalList() {
  const language = useLingui().i18n.locale;
  return useQuery({
    queryKey: [...legalKeys.list(), language],
    queryFn: ({ signal }) => fetchLegalList({ signal, language }),
    staleTime: STALE_TIME,
  });
}

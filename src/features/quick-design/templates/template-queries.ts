import { queryOptions, useQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { readAnswer } from '@/data/gallery-api';
import { listOf } from '@/data/schema-parts';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';

import { designKeys } from './template-keys';
import { printOnDemandTemplateSchema, productTemplateSchema } from './template-schema';

const templateAnswer = z.looseObject({ data: productTemplateSchema });
const listAnswer = <Template extends z.ZodType>(template: Template) =>
  z.looseObject({ data: z.looseObject({ templates: listOf(template) }) });
const templatesAnswer = listAnswer(productTemplateSchema);
const podTemplatesAnswer = listAnswer(printOnDemandTemplateSchema);

// Held back while the device counts as offline, the workbench would wait without a way out.
const shared = { staleTime: 3_600_000, networkMode: 'always' } as const;

/** Also for code that needs a product before it goes on: `queryClient.ensureQueryData`. */
export const productTemplateQuery = (slug: string) =>
  queryOptions({
    ...shared,
    queryKey: designKeys.template(slug),
    // The slug can come from a link.
    queryFn: async ({ signal }) =>
      readAnswer(
        templateAnswer,
        await apiClient.get(apiPath`/product-templates/${slug}`, { signal }),
      ).data,
  });

export const useProductTemplate = (slug?: string | null) =>
  useQuery({ ...productTemplateQuery(slug ?? ''), enabled: Boolean(slug) });

export const useProductTemplates = () =>
  useQuery({
    ...shared,
    queryKey: designKeys.templates(),
    queryFn: async ({ signal }) =>
      readAnswer(templatesAnswer, await apiClient.get('/product-templates', { signal })).data
        .templates,
  });

/** The products that can be made to order. */
export const usePrintOnDemandTemplates = (enabled = true) =>
  useQuery({
    ...shared,
    queryKey: designKeys.podTemplates(),
    queryFn: async ({ signal }) =>
      readAnswer(podTemplatesAnswer, await apiClient.get('/print-on-demand/templates', { signal }))
        .data.templates,
    enabled,
  });

import { change } from '@/data/edits';
import { checkData } from '@/data/read-data';
import { getViewerId } from '@/data/session';
import { useWrite } from '@/data/write';

import { galleryPut } from '../api';
import { galleryKeys } from '../keys';
import { categoryOrderSchema } from './queries';

export const useSaveMyGalleryCategoryOrder = () =>
  useWrite({
    repeatable: 'change',
    send: async (categoryKeys: string[]) =>
      checkData(
        categoryOrderSchema,
        await galleryPut('/gallery/me/category-order', { categoryKeys }),
      ),
    apply: (order) => [change(galleryKeys.categoryOrder(getViewerId() ?? ''), () => order)],
  });

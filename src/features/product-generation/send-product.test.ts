import { apiClient } from '@/lib/api-client';

import { runGallery } from '../../../tests/support/unit-gallery';
import { sendProduct } from './send-product';

const app = runGallery();

test('an older product that moves up when another is deleted is not taken for the new one', async () => {
  const own = Array.from({ length: 11 }, (_, index) => [
    `own-${index}`,
    { owner: 'linxi', title: 'By Lin Xi', status: 'UNLISTED' },
  ]);
  app.seed({ products: Object.fromEntries(own) });
  await app.signInAs('linxi');
  const create = () =>
    sendProduct(
      { skuCategory: 'T_SHIRT', printComboKey: 'front', images: [], title: 'By Lin Xi' },
      'koi',
    );
  app.switches.arm('POST /beta-products/print-on-demand', { status: 503, times: 2 });
  await expect(create()).rejects.toMatchObject({ status: 503 });
  await apiClient.delete('/beta-products/own-10');
  await expect(create()).rejects.toMatchObject({ status: 503 });
});

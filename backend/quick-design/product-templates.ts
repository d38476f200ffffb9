import { ok } from '../core/answers';
import { deliver, readSize } from '../core/delivery';
import type { Feature } from '../core/feature';
import { Refusal } from '../core/refusal';
import { drawPhoto, productPhoto } from './product-photos';
import { PRODUCTS, templateOf } from './products';

/** The products that designs go onto, with their photos. */
export const productTemplates: Feature = ({ api, site }) => {
  api.get('/product-templates', () => ok({ templates: PRODUCTS.map(templateOf) }));
  api.get('/product-templates/:slug', (call) => {
    const product = PRODUCTS.find(({ slug }) => slug === call.req.param('slug'));
    if (!product) throw new Refusal('NOT_FOUND');
    return ok(templateOf(product));
  });
  api.get('/print-on-demand/templates', () =>
    ok({
      templates: PRODUCTS.map(({ slug, name, price, colours }) => ({
        id: `pod-${slug}`,
        slug,
        name,
        price,
        minPrice: price,
        previewImageUrl: productPhoto(slug, 'front', colours[0]!.id),
        colors: colours.map(({ id }) => ({ previewImageUrl: productPhoto(slug, 'front', id) })),
      })),
    }),
  );
  site.get('/product-photos/*', (call) => {
    const { pathname } = new URL(call.req.url);
    const parts = pathname.replace(/^\/product-photos\/|\.jpg$/g, '').split('/');
    return deliver(pathname, async () => drawPhoto(parts.map(decodeURIComponent)), readSize(call));
  });
};

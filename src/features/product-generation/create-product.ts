import { readBefore } from '@/data/make-once';
import { uploadFile } from '@/data/upload-file';
import {
  placePictures,
  printSide,
  type PrintedSide,
  proofSide,
} from '@/features/mockup-renderer/captured-side';
import { composeToFile } from '@/features/mockup-renderer/compose-to-file';
import { freeMockupMemory } from '@/features/mockup-renderer/free-memory';
import { newestOwnProducts } from '@/features/product/managed/queries';
import type { DesignDocument, GenerationStatus } from '@/features/quick-design/design-document';
import {
  computeProductGenerationSignature,
  productIdentity,
} from '@/features/quick-design/design-signatures';
import { useDesignStore } from '@/features/quick-design/design-store';
import { getPrintAreaConfig } from '@/features/quick-design/geometry';
import type { MockupSource } from '@/features/quick-design/mockup-sources/schema';
import { generateFactoryPlateImage } from '@/features/quick-design/print-files';
import type { Side } from '@/features/quick-design/sides';
import { fetchMockups, mockupSourcesQuery } from '@/features/quick-design/mockup-sources/queries';
import { comboByKey, resolveCombos } from '@/features/quick-design/templates/print-combos';
import { productTemplateQuery } from '@/features/quick-design/templates/queries';
import type { ProductTemplate } from '@/features/quick-design/templates/schema';
import { i18n } from '@/lib/i18n/i18n';
import { normalized } from '@/lib/normalized';
import { queryClient } from '@/lib/query-client';

import { type ProductImage, sendProduct } from './send-product';
import { countUpload, resetUploads } from './upload-counter';

/** A failure with a message for the user. */
export class UserFacingGenerationError extends Error {}

export type CreationOrder = {
  userId: string;
  /** Throws once somebody else is signed in: the files would become theirs. */
  checkViewer: () => void;
  comboKey: string;
  skuCategory: string;
  defaultTitle: string;
  onStatus: (status: GenerationStatus) => void;
};

export type CreatedProduct = {
  productId: string;
  signature: string;
  /** The first colour that the showcase opens with. */
  color: string;
  surfaces: Side[];
  sellingPoint?: string | null;
};

/** Draws and uploads everything that the open design needs as a product, and then creates that. */
export async function createProduct(order: CreationOrder): Promise<CreatedProduct> {
  const { onStatus, checkViewer } = order;
  onStatus('uploading-meme');
  resetUploads(0);
  const { selectedCategory: slug, _designNumber } = useDesignStore.getState();
  const template = await queryClient.ensureQueryData(productTemplateQuery(slug));
  if (!template.canvasConfig) {
    throw new UserFacingGenerationError(
      i18n._('mh7o87' /* This product can't be customized yet */),
    );
  }
  if (!useDesignStore.getState()._canvasLayout) {
    throw new UserFacingGenerationError(i18n._('B0fL3N' /* Canvas is not ready */));
  }
  const combos = resolveCombos(template);
  const { key: printComboKey, surfaces } = comboByKey(combos, order.comboKey) ?? combos[0]!;
  const photographs = await readPhotographs(slug, surfaces);
  for (const side of surfaces) await placePictures(side);

  // A snapshot: later edits of the open design do not reach this product.
  const design = useDesignStore.getState();
  if (design._designNumber !== _designNumber) throw new Error('Another design was opened');
  const { canvasConfig } = template;
  const plans = surfaces
    .filter((side) => design.instancesBySide[side].length > 0)
    .flatMap((side) => {
      const area = getPrintAreaConfig(canvasConfig, side, null);
      const jobs = selectPhotographs(photographs, side, design.selectedProductColors);
      const hasPlate = Boolean(area?.factoryPlate && area.calculateFactoryArea);
      return area ? [{ side, jobs, hasPlate }] : [];
    });
  const count = plans.map(({ jobs, hasPlate }) => 1 + jobs.length + Number(hasPlate));
  resetUploads(count.reduce((sum, each) => sum + each, 0));
  onStatus('rendering-effects');

  const images: ProductImage[] = [];
  for (const plan of plans) {
    images.push(...(await makeSide({ ...plan, design, template, order })));
  }
  onStatus('generating-factory');
  onStatus('creating-product');
  checkViewer();
  const title = design.productTitle.trim() || order.defaultTitle;
  const product = { printComboKey, surfaces };
  const productId = await sendProduct(
    { skuCategory: order.skuCategory, printComboKey, images, title },
    productIdentity(design, template, product),
  );
  return {
    productId,
    signature: computeProductGenerationSignature({ ...design, ...product }),
    color: design.selectedProductColors[0] ?? '',
    surfaces,
    sellingPoint: template.sellingPoint,
  };
}

async function readPhotographs(slug: string, surfaces: Side[]): Promise<MockupSource[]> {
  const usual = await queryClient.ensureQueryData(mockupSourcesQuery(slug));
  const large = await fetchMockups(slug, 'fullscreen_model');
  return [
    ...usual,
    ...large.filter(({ category }) => normalized(category) === normalized(slug)),
  ].filter(({ side, target_quad }) => target_quad && surfaces.includes(normalized(side) as Side));
}

function selectPhotographs(photographs: MockupSource[], side: Side, colors: string[]) {
  const wanted = colors.map(normalized);
  return photographs.filter(
    (source) => normalized(source.side) === side && wanted.includes(normalized(source.color)),
  );
}

type SidePlan = {
  side: Side;
  /** The photographs that the side is put onto. */
  jobs: MockupSource[];
  hasPlate: boolean;
  design: DesignDocument;
  template: ProductTemplate;
  order: CreationOrder;
};

async function makeSide(plan: SidePlan): Promise<ProductImage[]> {
  const { side, hasPlate, design, template, order } = plan;
  const print = await printSide(design, template, side);
  if (!print) return [];
  order.onStatus('uploading-effects');
  const uploadPrint = async (uri: string) => {
    order.checkViewer();
    const { assetId } = await uploadFile({ uri });
    countUpload();
    return assetId;
  };
  const pattern = { assetId: await uploadPrint(print.file), imageType: 'PATTERN', side } as const;
  readBefore(newestOwnProducts);
  const photos = await makePhotos(plan, print);
  const { config: printAreaConfig, layout: canvasLayout } = print.area;
  // The plate needs the memory, and no photograph follows for this side.
  if (hasPlate) await freeMockupMemory();
  const plate =
    hasPlate &&
    (await generateFactoryPlateImage({
      instances: print.instances,
      printAreaConfig,
      canvasLayout,
    }));
  if (!plate) return [pattern, ...photos];
  const factory = { assetId: await uploadPrint(plate), imageType: 'FACTORY', side } as const;
  return [pattern, ...photos, { ...factory, colorIdentifier: null }];
}

/** A photo that cannot be made or uploaded is left out. */
async function makePhotos(
  { side, jobs, design, template, order }: SidePlan,
  print: PrintedSide,
): Promise<ProductImage[]> {
  const finished = ({ id, kind }: MockupSource) =>
    kind === 'fullscreen_model' ? undefined : design.productRenderUrls[id];
  const captured = jobs.every(finished) ? null : await proofSide(print, template);
  const uploads: Promise<ProductImage | null>[] = [];
  try {
    for (const source of jobs) {
      const uri =
        finished(source) ??
        (captured && (await composeToFile({ source, captured, format: 'webp', quality: 85 })));
      if (!uri) continue;
      if (!finished(source) && source.kind !== 'fullscreen_model') {
        showPreview(design, source.id, uri);
      }
      order.checkViewer();
      // Not awaited, so that the next photo is drawn during the upload.
      const upload = uploadFile({ uri })
        .then(({ assetId }) => toRecord(assetId, source, side))
        .catch(() => null)
        .finally(countUpload);
      uploads.push(upload);
    }
  } finally {
    captured?.release();
  }
  return (await Promise.all(uploads)).filter((image) => image !== null);
}

function showPreview({ _designNumber }: DesignDocument, id: string, uri: string): void {
  const current = useDesignStore.getState();
  if (current._designNumber === _designNumber) current.setMockupPreview(id, uri);
}

function toRecord(
  assetId: string,
  { kind, side: own, color }: MockupSource,
  side: Side,
): ProductImage {
  if (kind === 'fullscreen_model') {
    const imageType = 'FULLSCREEN_MODEL';
    return { assetId, imageType, side: own, colorIdentifier: color, isMain: false };
  }
  return { assetId, imageType: kind === 'model' ? 'MODEL' : 'FLAT', side, colorIdentifier: color };
}

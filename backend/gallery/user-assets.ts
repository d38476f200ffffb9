import { z } from 'zod';

import type { UserAsset } from '../../src/features/gallery/user-assets/schema';
import { STYLE_NAMES } from '../art/artwork';
import { artPicture, cutOutPicture } from '../art/pictures';
import { ok, readBody, readForm, signedIn } from '../core/answers';
import type { Feature, Toolkit } from '../core/feature';
import { pageByCursor } from '../core/paging';
import { Refusal } from '../core/refusal';
import { measurePicture } from '../core/uploads';
import { bilingual } from '../core/wording';
import { SUBJECTS } from './subjects';

/** `id` is the row of the library, and `assetId` the stored file, which templates and tasks take. */
type Asset = UserAsset & {
  ownerId: string;
  usedAt: number;
  /** Files that went straight into a template are kept, but not listed. */
  listed: boolean;
};

const MOST_BYTES = 20e6;

/** What people uploaded or had made for them. */
export function createAssets({ people, uploads }: Toolkit) {
  const assets: Asset[] = [];
  let lastId = 0;

  const add = (fields: Pick<Asset, 'ownerId' | 'name' | 'url'> & Partial<Asset>): Asset => {
    lastId += 1;
    const asset: Asset = {
      id: `material-${lastId}`,
      assetId: `asset-${lastId}`,
      width: null,
      height: null,
      contentType: 'image/png',
      createdAt: new Date().toISOString(),
      // Two that are added within a millisecond keep their order.
      usedAt: Date.now() + lastId / 1000,
      listed: true,
      ...fields,
    };
    assets.push(asset);
    return asset;
  };

  const linxi = people.byUsername('linxi');
  if (linxi) fill(linxi.id, add);

  return {
    add,
    listOf: (ownerId: string) =>
      assets
        .filter((asset) => asset.ownerId === ownerId && asset.listed)
        .sort((one, other) => other.usedAt - one.usedAt),
    /** By either of its ids. */
    find(ownerId: string, id: string): Asset {
      const found = assets.find(
        (asset) => asset.ownerId === ownerId && (asset.id === id || asset.assetId === id),
      );
      if (!found) throw new Refusal('NOT_FOUND');
      return found;
    },
    remove: (asset: Asset) => void assets.splice(assets.indexOf(asset), 1),

    async upload(ownerId: string, file: File, name: string, listed = true): Promise<Asset> {
      if (file.size > MOST_BYTES)
        throw new Refusal('FILE_TOO_LARGE', {
          status: 413,
          message: bilingual('文件太大，换一个 20 MB 以内的', 'Too large. Try one below 20 MB.'),
        });
      const size = file.type.startsWith('image/')
        ? await measurePicture(file).catch(() => {
            throw new Refusal('INVALID_INPUT', {
              message: bilingual(
                '这张图打不开，换一张再试',
                "This image can't be read. Try another one.",
              ),
            });
          })
        : undefined;
      return add({
        ownerId,
        name: name || file.name,
        url: uploads.keep(file),
        contentType: file.type,
        width: size?.width ?? null,
        height: size?.height ?? null,
        listed,
      });
    },
  };
}

/** Cut-outs, pictures, one without a size, one of unknown type, and files that are no pictures. */
function fill(
  ownerId: string,
  add: (fields: Pick<Asset, 'ownerId' | 'name' | 'url'> & Partial<Asset>) => Asset,
) {
  for (let index = 60; index >= 0; index -= 1) {
    const style = STYLE_NAMES[(index * 7) % STYLE_NAMES.length]!;
    const art = { style, seed: `m${index}` };
    const picture = index % 3 === 0 ? artPicture(art, 1) : cutOutPicture(art);
    const usedAt = Date.now() - index * 7 * 3_600_000;
    const about = { ownerId, usedAt, createdAt: new Date(usedAt).toISOString() };
    const { titles } = SUBJECTS[style];
    const name = titles[index % titles.length] ?? '';
    if (index === 9)
      add({
        ...about,
        name: bilingual('花絮.mp4', 'outtakes.mp4'),
        url: picture.url,
        contentType: 'video/mp4',
      });
    else if (index === 23)
      add({
        ...about,
        name: bilingual('尺码表.pdf', 'size-chart.pdf'),
        url: picture.url,
        contentType: 'application/pdf',
      });
    else if (index === 4) add({ ...about, name, url: picture.url });
    else if (index === 8) add({ ...about, name, ...picture, contentType: null });
    else add({ ...about, name, ...picture, contentType: index % 3 ? 'image/png' : 'image/jpeg' });
  }
}

export const userAssets: Feature = (toolkit) => {
  const { api } = toolkit;
  const assets = toolkit.shared(createAssets);

  api.get('/user-assets', (call) => ok(pageByCursor(call, assets.listOf(signedIn(call).id), 30)));
  api.post('/user-assets', async (call) => {
    const { id } = signedIn(call);
    const { file, name } = await readForm(
      call,
      z.object({ file: z.instanceof(File), name: z.string().max(120).default('') }),
    );
    return ok({ asset: await assets.upload(id, file, name) });
  });
  api.patch('/user-assets/:id', async (call) => {
    const asset = assets.find(signedIn(call).id, call.req.param('id'));
    Object.assign(
      asset,
      await readBody(call, z.object({ name: z.string().trim().min(1).max(120) })),
    );
    return ok({ asset });
  });
  api.delete('/user-assets/:id', (call) => {
    assets.remove(assets.find(signedIn(call).id, call.req.param('id')));
    return ok();
  });
  api.post('/user-assets/:id/touch', (call) => {
    assets.find(signedIn(call).id, call.req.param('id')).usedAt = Date.now();
    return ok();
  });
};

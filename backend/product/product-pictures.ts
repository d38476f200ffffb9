import sharp from 'sharp';

import { isStyleName, print, type Art } from '../art/artwork';
import { CLOTH_COLOURS, isClothColour, type ClothColour } from '../art/garments';
import { photograph } from '../art/photograph';
import { picture } from '../art/picture';
import type { Picture } from '../art/pictures';
import { HERE } from '../core/answers';
import { deliver, readSize } from '../core/delivery';
import type { Feature } from '../core/feature';

type Side = 'front' | 'back';
/** Where a print lies on the photographs. */
const AREAS = {
  front: { x: 436, y: 372, width: 340, height: 420 },
  back: { x: 415, y: 330, width: 370, height: 460 },
};
/** The wall above and below the photograph, so that it is as tall as all product pictures. */
const WALL = 110;
const SIZE = { width: 1200, height: 1600 };

/** A T-shirt with an artwork printed on it, photographed. */
export const teePhoto = (side: Side, colour: ClothColour, { style, seed }: Art): Picture => ({
  url: `${HERE}/printed-tees/${side}/${colour}/${style}/${seed}.jpg`,
  ...SIZE,
});

const shirts = new Map<string, Promise<Buffer>>();
function shirt(side: Side, cloth: string): Promise<Buffer> {
  const key = `${side} ${cloth}`;
  if (!shirts.has(key)) shirts.set(key, photograph(`tshirt.${side}.flat`, cloth));
  return shirts.get(key)!;
}

async function printTee(side: Side, colour: ClothColour, art: Art): Promise<Buffer> {
  const cloth = CLOTH_COLOURS[colour];
  const [dyed, white] = await Promise.all([shirt(side, cloth), shirt(side, '#FFFFFF')]);
  const { width, height } = await sharp(dyed).metadata();
  const ink = picture({ markup: print(art, AREAS[side], cloth), width, height }, width);
  // The folds of a white shirt fall over the print as well.
  const lit = await sharp(ink)
    .composite([
      { input: white, blend: 'multiply' },
      { input: ink, blend: 'dest-in' },
    ])
    .png({ compressionLevel: 1 })
    .toBuffer();
  const printed = await sharp(dyed)
    .composite([{ input: lit }])
    .toBuffer();
  return sharp(printed).extend({ top: WALL, bottom: WALL, extendWith: 'copy' }).toBuffer();
}

export const productPictures: Feature = ({ site }) => {
  site.get('/printed-tees/:side/:colour/:style/:file', (call) => {
    const { side, colour, style, file } = call.req.param();
    return deliver(
      call.req.path,
      async () => {
        const isKnown = (side === 'front' || side === 'back') && isClothColour(colour);
        if (!isKnown || !isStyleName(style)) return undefined;
        return printTee(side, colour, { style, seed: file.replace(/\.jpg$/, '') });
      },
      readSize(call),
    );
  });
};

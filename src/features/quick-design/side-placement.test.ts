import { createProductArtwork } from './artwork';
import { EMPTY_DESIGN } from './design-document';
import { newInstance } from './design-instance';
import { sideForPrint } from './side-placement';
import { productTemplateSchema } from './templates/schema';

const area = (x: number, width: number) => ({
  printAreaOriginalX: x,
  printAreaOriginalY: 0,
  printAreaOriginalWidth: width,
  printAreaOriginalHeight: width,
});

test('a picture is printed where it lies in the print area of the colour on the canvas', () => {
  const overrides = { black: { front: area(100, 200) } };
  const template = productTemplateSchema.parse({
    slug: 'tshirt',
    canvasConfig: { defaultPrintAreas: { front: area(300, 400) }, overrides },
  });
  const picture = { ...newInstance(createProductArtwork('koi')), translateX: 75, scale: 0.5 };
  const design = {
    ...EMPTY_DESIGN,
    _designNumber: 0,
    _canvasLayout: { scaleRatio: 0.5, offsetX: 0, offsetY: 0 },
    activeColor: 'black',
    instancesBySide: { front: [picture], back: [] },
  };
  const print = sideForPrint(design, template, 'front');
  expect(print?.instances).toEqual([{ ...picture, translateX: 200, scale: 1 }]);
  expect(print?.area.config.printAreaOriginalX).toBe(300);
});

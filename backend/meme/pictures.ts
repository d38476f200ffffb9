/*
 * Draws the preview pictures whose addresses memes.ts gives out: a template with its usual texts,
 * or a finished case as a photo with a comment below. The route checks the language, then passes
 * deliver a function that finds the content and draws it. Colours that are picked by chance depend
 * on the id alone, so a picture looks the same each time it is drawn.
 */
import { seededRandom } from '../art/random';
import { deliver, readSize } from '../core/delivery';
import type { Feature } from '../core/feature';
import { Refusal } from '../core/refusal';
import { type Language, wordingIn } from '../core/wording';
import { drawPersona } from './avatar-picture';
import { drawGround, drawMeme, drawWords } from './drawing/draw-meme';
import type { Ground, SlotValues } from './drawing/look';
import { box, createPen, INK } from './drawing/pen';
import { PERSONAS } from './personas';
import { allCases, type Case, defaultsOf, templateNamed } from './series';
import { drawPicture } from './studio';

const isLanguage = (name: string | undefined): name is Language =>
  name === 'en' || name === 'zh-hans' || name === 'zh-hant';

/**
 * Empty or missing values are passed through untouched and never reach the wording.
 */
export const wordedIn = (language: Language, values: SlotValues): SlotValues =>
  Object.fromEntries(
    Object.entries(values).map(([key, text]) => [key, text && wordingIn(language)(text)]),
  );

const GROUNDS: Ground[] = [
  { pattern: 'rays', colours: ['#FF8A7A', '#FF9F90'] },
  { pattern: 'dots', colours: ['#8CCBFF', '#A4D7FF'] },
  { pattern: 'stripes', colours: ['#FFD766', '#FFE08A'] },
  { pattern: 'rays', colours: ['#A795FF', '#B7A8FF'] },
  { pattern: 'dots', colours: ['#7FDDB6', '#98E6C6'] },
];
/**
 * The id is the seed, so a case keeps its ground in every language.
 */
const groundFor = (id: string) => seededRandom(id).pick(GROUNDS);

/** A finished meme as an instant photo, with what a friend wrote under it. */
function drawCase(context: CanvasRenderingContext2D, example: Case, language: Language): void {
  const { id, templateId, slotValues, comment, persona: code } = example;
  const pen = createPen(context);
  // All of this is laid out on a sheet of 1000 by 1334, which has the shape of the 900 by 1200
  // picture but for rounding.
  pen.fill('M0 0H1000V1334H0Z', '#FFFDF6');
  context.save();
  context.translate(36, 36);
  // The meme itself is drawn as a square of 1000. Scaled by 0.928 it is 928 wide, which leaves a
  // margin of 36 on the left and on the right.
  context.scale(0.928, 0.928);
  context.beginPath();
  context.rect(0, 0, 1000, 1000);
  // Keeps figures and patterns from running over the edge of the photo. The restore below lifts
  // this again; without it the frame and the comment would be scaled and cut off as well.
  context.clip();
  const persona = [...PERSONAS.mbti, ...PERSONAS.sbti].find((known) => known.code === code);
  // Only needed if the case shows no persona, for a persona goes first. A case that names no
  // template gets this one.
  const template = templateNamed(templateId ?? 'system-says');
  if (persona) {
    const fur = seededRandom(`fur-${id}`).pick(['#FFF8EC', '#F2B98A', '#FFD08A', '#C9D6F5']);
    // The seed differs from that of the ground, so the two choices are made separately.
    drawPersona(context, persona, { ground: groundFor(id), fur });
  } else if (template) {
    const { look, slots } = template;
    if (!look.ground) drawGround(context, groundFor(id));
    // The usual texts come first and those of the case replace them, so a slot that the case
    // leaves out is still filled.
    drawMeme(context, look, wordedIn(language, { ...defaultsOf(slots), ...slotValues }));
  }
  context.restore();
  pen.line(box(36, 36, 928, 928), 5, '#1B172022');
  // The comic font lacks many Traditional characters, and cards side by side should look alike.
  const face = language === 'zh-hant' ? 'heavy' : 'comic';
  const place = { slot: 'comment', largest: 108, ink: INK, face, turn: -2 } as const;
  drawWords(pen, { ...place, box: [60, 1010, 880, 270] }, wordingIn(language)(comment));
}

export const memePictures: Feature = ({ site }) => {
  site.get('/meme-pictures/:kind/:id/:name', (call) => {
    const { kind, id, name } = call.req.param();
    // "zh-hant.png" becomes "zh-hant". Anything that is not one of the three languages is refused
    // before a drawing starts.
    const language = name.replace('.png', '');
    if (!isLanguage(language)) throw new Refusal('NOT_FOUND');
    // Gives undefined where the kind or the id is unknown, and leaves the answer to deliver.
    const draw = async () => {
      if (kind === 'template') {
        const template = templateNamed(id);
        if (!template) return undefined;
        const values = wordedIn(language, defaultsOf(template.slots));
        return drawPicture(900, 900, (context) => drawMeme(context, template.look, values));
      }
      const example = allCases().find((known) => known.id === id);
      if (kind !== 'case' || !example) return undefined;
      return drawPicture(900, 1200, (context) => drawCase(context, example, language));
    };
    return deliver(call.req.path, draw, { type: 'png', ...readSize(call) });
  });
};

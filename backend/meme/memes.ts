/*
 * Answers the requests of the meme feature: the home page, single series, generated texts, the
 * quizzes and the page with a template's canvas. The content comes from fixed lists, and the
 * helpers at the top shape it into answers, leaving out what only the server needs. Pictures are
 * not drawn here; answers carry addresses that pictures.ts serves. The only state is the counter
 * of wishes, which is shared by all users and starts at 0 again whenever the feature is set up.
 */
import { z } from 'zod';

import { HERE, ok, readBody, readQuery, signedIn, type Call } from '../core/answers';
import type { Feature } from '../core/feature';
import { Refusal } from '../core/refusal';
import { bilingual, type Language, languageOf, wordingFor } from '../core/wording';
import { checkWords } from '../gallery/rules';
import { canvasPage, readFont, readScript } from './canvas-pages';
import { generate } from './generation';
import { PERSONAS } from './personas';
import { quizOf, resultOf } from './quizzes';
import { allCases, type Case, COLLECTIONS, type Series, SERIES, templateNamed } from './series';
import type { Template } from './templates';

const EXPORT_FAILED = bilingual(
  '图片没有画好，请重试',
  "The image didn't come out. Please try again.",
);

/**
 * Must match the route in pictures.ts, which reads kind, id and language back out of the path. The
 * kinds known there are "case" and "template", so a template's picture is found under
 * /meme-pictures/template/system-says/en.png, for example.
 */
const address = (kind: string, id: string, language: Language) =>
  `${HERE}/meme-pictures/${kind}/${id}/${language}.png`;

/**
 * The comment and the persona of a case are left out, as they are only used to draw its picture.
 */
const caseAnswer =
  (language: Language) =>
  ({ id, title, seriesKey, templateId, slotValues }: Case) => ({
    id,
    title,
    seriesKey,
    templateId,
    slotValues,
    imageUrl: address('case', id, language),
  });

const templateAnswer =
  (language: Language) =>
  ({ id, title, slots }: Template) => ({
    id,
    title,
    previewUrl: address('template', id, language),
    canvasUrl: `/canvas/${id}?language=${language}`,
    slots: slots.map(({ key, maxLen, defaultValue }) => ({ key, maxLen, defaultValue })),
  });

function seriesAnswer(series: Series, language: Language) {
  const { key, title, subtitle, interaction, templates, cases, inputSchema } = series;
  return {
    key,
    title,
    subtitle,
    interaction,
    inputSchema,
    goodCases: cases.map(caseAnswer(language)),
    templates: templates.map(templateAnswer(language)),
  };
}

/**
 * Hidden series are missing from the home page only: their own page and the generator still find
 * them by key.
 */
function homeSections(language: Language) {
  const series = SERIES.filter(({ isHidden }) => !isHidden).map((one) => ({
    kind: 'series',
    key: `series-${one.key}`,
    title: one.title,
    series: seriesAnswer(one, language),
  }));
  const collections = COLLECTIONS.map(({ key, title, subtitle, cases }) => ({
    kind: 'collection',
    key,
    title,
    subtitle,
    cases: cases.map(caseAnswer(language)),
  }));
  const [first, second, ...others] = series;
  const [collection, ...later] = collections;
  // The first collection comes third, behind two series; the other series follow, then the
  // remaining collections. This needs at least two visible series and one collection, or the list
  // would contain undefined.
  return [first, second, collection, ...others, ...later];
}

/**
 * Any input may be sent, as text or as a yes or no. The handler reads about, mood and emoji and
 * ignores the rest. At most 30 earlier texts can be excluded.
 */
const generationSchema = z.object({
  inputs: z.record(z.string(), z.union([z.string(), z.boolean()])),
  random: z.boolean(),
  exclude: z.array(z.string()).max(30).optional(),
});
const typeSchema = z.object({ type: z.enum(['mbti', 'sbti']) });
/**
 * Only the shape is checked here. Whether the number of answers and their values suit the quiz is
 * decided by resultOf.
 */
const answersSchema = typeSchema.extend({ answers: z.array(z.number()) });

export const memes: Feature = ({ api, site }) => {
  /** How many wishes there have been for generated texts. */
  let turn = 0;

  function find(call: Call): Series {
    const series = SERIES.find(({ key }) => key === call.req.param('key'));
    if (!series) throw new Refusal('NOT_FOUND');
    return series;
  }

  api.get('/meme/home', (call) => ok({ sections: homeSections(languageOf(call)) }));
  api.get('/meme/series/:key', (call) => {
    const series = find(call);
    // The home page shows only some of them.
    const cases = allCases().filter(({ seriesKey }) => seriesKey === series.key);
    // The copy replaces the cases of the series with all that belong to it, so seriesAnswer can be
    // used unchanged and the shared series stays as it was.
    return ok({ series: seriesAnswer({ ...series, cases }, languageOf(call)) });
  });

  api.post('/meme/series/:key/generate', async (call) => {
    signedIn(call);
    const series = find(call);
    const { inputs, random, exclude = [] } = await readBody(call, generationSchema);
    // A missing input, or one sent as a boolean, counts as empty text.
    const text = (key: string) => (typeof inputs[key] === 'string' ? inputs[key].trim() : '');
    const about = text('about');
    checkWords(about);
    // generate takes all groups of a series if no mood matches, which is what the empty mood is
    // for.
    const mood = random ? '' : text('mood');
    const wish = { mood, about, withEmoji: inputs.emoji === true, exclude, turn };
    // Nothing is awaited between reading the counter and raising it, so two requests at the same
    // time cannot get the same turn. An await in between would break that, and with it the
    // different ids of their lines.
    turn += 1;
    return ok(generate(series, wish, wordingFor(call)));
  });

  api.get('/meme/mbti/quiz', (call) => {
    signedIn(call);
    return ok(quizOf(readQuery(call, typeSchema).type));
  });
  api.get('/meme/mbti/personas', (call) => {
    signedIn(call);
    const personas = PERSONAS[readQuery(call, typeSchema).type];
    // Both quizzes are served under this path; the type in the query chooses the list. How an
    // avatar looks is left out.
    return ok({ personas: personas.map(({ code, cn }) => ({ code, cn })) });
  });
  api.post('/meme/mbti/quiz/submit', async (call) => {
    signedIn(call);
    const { type, answers } = await readBody(call, answersSchema);
    const result = resultOf(type, answers);
    if (!result) throw new Refusal('INVALID_INPUT');
    return ok(result);
  });

  // This path would also match /canvas/:templateId, so it is registered ahead of it.
  site.get('/canvas/page.js', () => readScript());
  site.get('/canvas/fonts/:name/:file', (call) =>
    readFont(call.req.param('name'), call.req.param('file')),
  );
  site.get('/canvas/:templateId', async (call) => {
    const template = templateNamed(call.req.param('templateId'));
    if (!template) throw new Refusal('NOT_FOUND');
    const wording = wordingFor(call);
    // The page receives finished texts in one language, including the message for a failed export,
    // and has nothing left to translate.
    const page = await canvasPage(languageOf(call), wording(template.title), {
      look: template.look,
      slots: template.slots.map(({ key, label, maxLen, defaultValue, required = false }) => ({
        key,
        label: wording(label),
        value: wording(defaultValue),
        maxLen,
        required,
      })),
      exportFailed: wording(EXPORT_FAILED),
    });
    return call.html(page);
  });
};

import sharp, { type Sharp } from 'sharp';

import { type Json, runBackend } from '../../tests/support/unit-backend';
import { bilingual, inEnglish } from '../core/wording';
import { sayingsIn, wishOf } from './results';

const backend = runBackend();

async function upload(call: Awaited<ReturnType<typeof backend.as>>, image: Sharp) {
  const form = new FormData();
  form.append(
    'file',
    new Blob([new Uint8Array(await image.png().toBuffer())], { type: 'image/png' }),
    'a.png',
  );
  return (await call('POST /gallery/uploads', form)).data.assetId as string;
}

/** Has a picture made, and answers with its pixels, small. */
async function make(templateId: string, values: Json, aspectRatio = '1:1', more = {}) {
  const call = await backend.as('linxi');
  const { data, code } = await call('POST /gallery/tasks', {
    templateId,
    values,
    aspectRatio,
    ...more,
  });
  expect(code).toBeUndefined();
  await backend.moveClock(60_000);
  const { resultUrl } = (await call(`GET /gallery/tasks/${data.taskId}`)).data;
  const file = await (await fetch(resultUrl)).arrayBuffer();
  return sharp(file).ensureAlpha().raw().toBuffer({ resolveWithObject: true });
}
const words = (value: string) => ({ mode: 'text', value });

test.each([
  ['prompt-badge', { club: '蘑菇观察俱乐部', subject: words('蘑菇') }],
  ['prompt-badge', { club: 'The Very Early Sunday Morning Swimmers', subject: words('?') }],
  ['prompt-mascot', { subject: words('👻'), job: 'boss', name: '' }],
  ['prompt-poster', { line: '🐈' }],
  ['prompt-poster', { line: `${'哈'.repeat(300)}` }],
  ['prompt-papercut', { wish: '<svg onload="x">&quot;' }],
  ['prompt-village', { words: 'مرحبا', stamp: 'none', subject: words('constructor') }],
  ['prompt-window', { place: 'New York at night, in the rain' }],
  ['style-ink-mountains', { subject: words('AT THE END OF THE LIST') }],
])('%s copes with %j, in a narrow and in a wide picture', async (templateId, values) => {
  for (const [aspectRatio, ratio] of [
    ['9:16', 16 / 9],
    ['16:9', 9 / 16],
  ] as const) {
    const { info } = await make(templateId, values, aspectRatio);
    expect(info.height / info.width).toBeCloseTo(ratio, 2);
  }
});

test('a badge lies on cloth without a ground, with its photo cut to the round place', async () => {
  const call = await backend.as('linxi');
  // Each corner of the photo would stand out from the badge.
  const photo = sharp({ create: { width: 500, height: 300, channels: 3, background: '#00FF00' } });
  const noise = photo.composite([
    { input: { create: { width: 120, height: 120, channels: 3, background: '#FF0000' } } },
  ]);
  const asset = await upload(call, noise);
  const subject = { mode: 'image', assetIds: [asset] };
  const { data, info } = await make('prompt-badge', { club: '猫会', subject });
  const opacity = (x: number, y: number) =>
    data[(Math.round(y * info.height) * info.width + Math.round(x * info.width)) * 4 + 3];
  expect([opacity(0.01, 0.01), opacity(0.99, 0.99), opacity(0.5, 0.5)]).toEqual([0, 0, 255]);
});

test.each(["My grandmother's old corgi on the sofa", '外婆家后山上那只不爱理人的橘猫今天来了'])(
  'the words "%s" stay within the frame of their card',
  async (subject) => {
    const { data, info } = await make('style-arcana', { subject: words(subject) }, '3:4');
    const outside = { left: 0, top: 0, width: Math.round(info.width * 0.05), height: info.height };
    const { channels } = await sharp(data, { raw: info as never })
      .extract(outside)
      .toBuffer({ resolveWithObject: true })
      .then((part) => sharp(part.data, { raw: part.info as never }).stats());
    expect(Math.max(...channels.map(({ stdev }) => stdev))).toBeLessThan(2);
  },
);

test('the colours that a prompt names are those of the picture', async () => {
  const meanOf = async (promptOverride: string) => {
    const { data, info } = await make('prompt-bauhaus', {}, '1:1', { promptOverride });
    const { channels } = await sharp(data, { raw: info as never }).stats();
    return channels.map(({ mean }) => mean);
  };
  const [red, , blue] = await meanOf('几何拼贴，红色');
  const [otherRed, , otherBlue] = await meanOf('几何拼贴，蓝色');
  expect(red! - blue!).toBeGreaterThan(otherRed! - otherBlue!);
});

const BADGE = {
  inputs: [
    { id: 'club', type: 'prompt' },
    { id: 'subject', type: 'subject' },
    { id: 'look', type: 'select' },
  ] as never,
  promptTemplate: 'A badge for {{ club }}, with {{ subject }} in the middle, {{ look }}',
};
const BADGE_VALUES = { club: 'HAPPY 30TH LENA', subject: 'a tent', look: 'flat' };
test.each([
  ['A badge for HAPPY 30TH LENA, with a fox in the middle, flat', { subject: 'a fox' }],
  ['A badge for Tom, with a tent in the middle', { club: 'Tom' }],
  ['A sleepy dachshund, in soft colors', { club: '', subject: 'A sleepy dachshund' }],
  ['a tent for HAPPY 30TH LENA', {}],
])('the prompt "%s" replaces what the fields said by %j', (prompt, said) => {
  expect(Object.fromEntries(sayingsIn(BADGE, { values: BADGE_VALUES }, prompt))).toEqual(said);
});

test('each reader finds what was asked for in their language, its commas included', () => {
  const options = [{ value: 'flat', label: bilingual('平涂', 'Flat colors') }];
  const inputs = [
    { id: 'subject', type: 'subject' },
    { id: 'look', type: 'select', options },
  ];
  const wish = (subject: string) =>
    wishOf({ inputs } as never, { values: { subject, look: 'flat' } } as never);
  expect([wish('帐篷'), inEnglish(wish('a tent'))]).toEqual(['帐篷，平涂', 'a tent, Flat colors']);
});

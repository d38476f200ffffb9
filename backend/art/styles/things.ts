/** Things on a table, in the sky and in old games. */
import { lettering } from '../lettering';
import { DARK_PALETTES, LIGHT_PALETTES, lightness, mix, visible } from '../palette';
import type { Random } from '../random';
import { onDisc, type Sheet, type Style } from '../sheet';
import { isChinese, lockup, paragraph, row } from '../type';
import {
  around,
  circle,
  clipped,
  curve,
  el,
  ellipse,
  fill,
  leaf,
  line,
  place,
  polar,
  rect,
  star,
  times,
} from '../svg';

const both = (half: string) => half + place({ flip: true }, half);
const DARK = '#2B2430';
const CREAM = '#FFF8EC';
const edge = { stroke: DARK, strokeWidth: 13, strokeLinejoin: 'round' };

export type Colours = { main: string; second: string; third: string; green: string };

/** What can be eaten or drunk; the others are things to keep. */
export const TREATS = ['ramen', 'boba', 'icecream', 'cake', 'bao', 'coffee'];

/** Things of about 600 by 700 around the origin, with a dark outline. */
export const THINGS: Record<string, (colours: Colours, random: Random) => string> = {
  ramen: ({ main, second, green }) =>
    line('M120 -330L-40 -60M190 -310L20 -60', '#B9794B', 22) +
    ellipse(0, -50, 310, 92, CREAM, edge) +
    ellipse(0, -44, 272, 68, '#F2B65A') +
    times(6, (index) => line(`M${-210 + index * 74} -50q30 -46 60 0t60 0`, '#FFE3A3', 13)) +
    place(
      { x: -120, y: -86, turn: -12 },
      ellipse(0, 0, 76, 54, '#FFFFFF', edge),
      circle(6, 2, 27, '#F7A531'),
    ) +
    circle(110, -70, 54, '#FFFFFF', edge) +
    line('M88 -74q20 -26 40 -4t-8 32', second, 12) +
    place(
      { x: 6, y: -98, turn: 8 },
      rect(-40, -66, 80, 92, mix(green, DARK, 0.55), { rx: 8, ...edge }),
    ) +
    fill(
      'M-310 -50Q-300 250 -120 270H120Q300 250 310 -50Q200 44 0 44Q-200 44 -310 -50Z',
      main,
      edge,
    ) +
    line('M-236 120Q0 220 236 120', CREAM, 17) +
    rect(-110, 266, 220, 42, mix(main, DARK, 0.25), { rx: 10, ...edge }),
  boba: ({ main, second }) =>
    line('M30 -180L90 -400', second, 40) +
    fill('M-190 -190H190L140 330Q0 370 -140 330Z', mix(main, CREAM, 0.62), edge) +
    fill('M-174 -40Q-80 0 0 -40T174 -40L140 322Q0 360 -140 322Z', mix(main, '#B9794B', 0.35)) +
    [
      [-90, 290],
      [-30, 304],
      [34, 302],
      [96, 286],
      [-64, 240],
      [0, 250],
      [64, 242],
      [-100, 226],
      [106, 222],
      [-30, 196],
      [40, 190],
    ]
      .map(([x, y]) => circle(x!, y!, 27, DARK) + circle(x! - 8, y! - 9, 6, CREAM))
      .join('') +
    rect(-214, -232, 428, 60, CREAM, { rx: 26, ...edge }) +
    both(circle(62, 60, 16, DARK)) +
    line('M-22 84Q0 108 22 84', DARK, 10) +
    both(ellipse(104, 92, 24, 15, '#F79AA0')),
  icecream: ({ main, second, third }) =>
    fill('M-150 20H150L0 390Z', '#E8B06A', edge) +
    line('M-96 60L50 270M-20 40L96 200M96 60L-50 270M20 40L-96 200', '#B9794B', 10) +
    circle(-96, -50, 128, main, edge) +
    circle(96, -50, 128, second, edge) +
    circle(0, -200, 136, third, edge) +
    line('M-70 -240Q-50 -290 0 -300', CREAM, 17) +
    circle(18, -350, 40, '#E5484D', edge) +
    line('M20 -388Q40 -440 84 -444', DARK, 11) +
    fill(
      'M-200 -10Q-170 60 -130 20Q-90 80 -40 24Q0 84 50 24Q100 76 130 18Q180 50 204 -10Z',
      mix(main, CREAM, 0.3),
      edge,
    ),
  cake: ({ main, second, green }) =>
    ellipse(0, 250, 320, 56, mix(green, CREAM, 0.4), edge) +
    fill('M-250 -60H250V220Q0 290 -250 220Z', mix(second, CREAM, 0.55), edge) +
    fill('M-250 70H250V120Q0 180 -250 120Z', main) +
    fill(
      'M-250 -60Q-250 -130 0 -130Q250 -130 250 -60V10Q210 70 170 10Q130 -30 90 40Q50 100 10 30Q-30 -20 -70 40Q-110 90 -150 10Q-200 -20 -250 20Z',
      CREAM,
      edge,
    ) +
    [-150, 0, 150]
      .map(
        (x) =>
          fill(
            `M${x} -88Q${x - 70} -130 ${x - 48} -176Q${x} -204 ${x + 48} -176Q${x + 70} -130 ${x} -88Z`,
            main,
            edge,
          ) +
          place(
            { x, y: -182 },
            fill('M-40 0Q0 -50 40 0Q0 20 -40 0Z', green, { ...edge, strokeWidth: 9 }),
          ),
      )
      .join('') +
    rect(-12, -330, 24, 130, second, { rx: 8, ...edge }) +
    fill('M0 -420Q44 -360 0 -334Q-44 -360 0 -420Z', '#F7B32B', edge),
  bao: ({ main, green }) =>
    line(
      'M-90 -330q-30 -40 0 -80t0 -80M90 -330q-30 -40 0 -80t0 -80M0 -310q-30 -40 0 -80t0 -80',
      mix(main, CREAM, 0.5),
      17,
    ) +
    fill('M-260 60Q-270 -220 0 -260Q270 -220 260 60Z', CREAM, edge) +
    line(
      'M0 -256Q-10 -190 -96 -130M0 -256Q10 -190 96 -130M0 -256V-140M-16 -250Q-90 -200 -170 -120M16 -250Q90 -200 170 -120',
      mix(main, DARK, 0.2),
      9,
    ) +
    both(circle(84, -36, 17, DARK)) +
    line('M-26 -14Q0 14 26 -14', DARK, 11) +
    both(ellipse(136, -2, 32, 19, '#F79AA0')) +
    rect(-320, 60, 640, 96, '#D9A45C', { rx: 14, ...edge }) +
    rect(-320, 156, 640, 96, '#C68A45', { rx: 14, ...edge }) +
    times(9, (index) =>
      line(`M${-270 + index * 68} 78V138M${-270 + index * 68} 174V234`, '#9A6230', 8),
    ) +
    place({ x: 280, y: 40, turn: 30 }, fill(leaf(120, 46), green, edge)),
  coffee: ({ main, second }) =>
    line('M-60 -250q-30 -44 0 -88t0 -88M60 -250q-30 -44 0 -88t0 -88', mix(main, CREAM, 0.5), 19) +
    line('M200 -40Q340 -50 320 70Q300 170 170 160', DARK, 62) +
    line('M200 -40Q340 -50 320 70Q300 170 170 160', main, 37) +
    fill('M-220 -150H220Q230 230 110 260H-110Q-230 230 -220 -150Z', main, edge) +
    ellipse(0, -150, 220, 52, CREAM, edge) +
    ellipse(0, -144, 184, 35, '#7A4A2B') +
    fill('M0 -124Q-60 -150 -40 -166Q-20 -176 0 -158Q20 -176 40 -166Q60 -150 0 -124Z', CREAM) +
    ellipse(0, 286, 300, 44, second, edge) +
    times(3, (index) => place({ x: -90 + index * 90, y: 60 }, fill(star(5, 32, 15), CREAM))),
  cassette: ({ main, second, third }, random) =>
    rect(-340, -220, 680, 440, main, { rx: 34, ...edge }) +
    rect(-290, -176, 580, 270, CREAM, { rx: 20, ...edge }) +
    times(3, (index) => rect(-290, -66 + index * 26, 580, 26, [second, third, main][index]!)) +
    rect(-170, -56, 340, 96, DARK, { rx: 48 }) +
    both(
      circle(110, -8, 36, CREAM) +
        times(6, (index) =>
          place({ x: 110, y: -8, turn: index * 60 }, rect(-5, -36, 10, 15, DARK)),
        ),
    ) +
    lettering(random.pick(['SIDE A', 'MIX 98', 'SUMMER', 'LOVE 01']), 0, -152, {
      size: 50,
      weight: 0.17,
      colour: DARK,
    }) +
    fill('M-190 220L-150 120H150L190 220Z', mix(main, DARK, 0.25), edge) +
    both(circle(96, 178, 15, DARK)),
  camera: ({ main, second, third }) =>
    rect(-130, -300, 260, 110, mix(main, DARK, 0.25), { rx: 24, ...edge }) +
    rect(150, -246, 110, 50, second, { rx: 14, ...edge }) +
    rect(-340, -210, 680, 430, main, { rx: 54, ...edge }) +
    rect(-340, -90, 680, 190, mix(main, DARK, 0.35), edge) +
    circle(0, 10, 186, CREAM, edge) +
    circle(0, 10, 142, DARK) +
    circle(0, 10, 104, third) +
    circle(0, 10, 62, DARK) +
    circle(-44, -36, 26, CREAM) +
    rect(-70, -276, 140, 62, mix(third, CREAM, 0.5), { rx: 12, ...edge }) +
    circle(272, -146, 24, second, edge),
  radio: ({ main, second, third }) =>
    line('M150 -230L290 -440', DARK, 13) +
    circle(292, -442, 17, second, edge) +
    line('M-220 -220V-300H220V-220', DARK, 26) +
    rect(-350, -230, 700, 450, main, { rx: 60, ...edge }) +
    circle(-160, 10, 142, CREAM, edge) +
    times(5, (index) =>
      circle(-160, 10, 116 - index * 23, 'none', {
        stroke: index % 2 ? DARK : third,
        strokeWidth: 11,
      }),
    ) +
    rect(30, -150, 270, 96, CREAM, { rx: 16, ...edge }) +
    times(7, (index) => line(`M${60 + index * 34} -128V-${index % 2 ? 108 : 92}`, DARK, 8)) +
    line('M170 -140V-64', second, 12) +
    circle(90, 62, 52, second, edge) +
    circle(236, 62, 52, third, edge) +
    line('M90 62L112 30M236 62L210 36', DARK, 11) +
    both(rect(210, 216, 70, 36, DARK, { rx: 10 })),
  scooter: ({ main, second }) =>
    line('M190 -300H270L232 -150', DARK, 30) +
    circle(262, -250, 36, '#FFE3A3', edge) +
    fill(
      'M232 -190Q150 -120 190 90Q100 110 -20 100L-40 20Q-60 -60 -230 -60Q-330 -40 -350 130H-90Q0 170 190 160Q290 150 286 60Q300 -60 264 -190Z',
      main,
      edge,
    ) +
    fill('M-290 -60Q-280 -120 -200 -120H-60Q-20 -112 -30 -60Z', mix(second, DARK, 0.3), edge) +
    line('M-310 60H-140', CREAM, 17) +
    [-220, 236]
      .map((x) => circle(x, 190, 92, DARK) + circle(x, 190, 50, CREAM) + circle(x, 190, 20, second))
      .join('') +
    rect(-356, -10, 46, 36, '#E5484D', { rx: 10, ...edge }),
  van: ({ main, second, third }) =>
    [-150, 0, 130]
      .map((x, index) =>
        rect(x - 70, -320, 120, 90, [second, third, main][index]!, { rx: 14, ...edge }),
      )
      .join('') +
    line('M-250 -226H230', DARK, 20) +
    fill('M-360 150V-150Q-350 -220 -270 -220H210Q290 -210 320 -90L370 10V150Z', main, edge) +
    fill('M-356 10H370V150H-360Z', CREAM, edge) +
    [-300, -160, -20]
      .map((x) => rect(x, -170, 112, 112, mix(third, CREAM, 0.6), { rx: 18, ...edge }))
      .join('') +
    fill('M130 -170H200Q246 -166 276 -58H130Z', mix(third, CREAM, 0.6), edge) +
    [-210, 210].map((x) => circle(x, 160, 84, DARK) + circle(x, 160, 42, CREAM)).join('') +
    circle(340, 54, 26, '#FFD95A', edge) +
    place({ x: 10, y: 78 }, fill(star(8, 44, 22), second)),
  astronaut: ({ main, second, third }) =>
    rect(-170, 20, 340, 250, mix(main, DARK, 0.15), { rx: 50, ...edge }) +
    both(
      fill('M120 60Q260 60 300 -50Q330 -110 280 -120Q240 -120 230 -70Q200 10 120 10Z', CREAM, edge),
    ) +
    fill(
      'M-140 40H140L120 260Q130 380 110 400H30L0 300L-30 400H-110Q-130 380 -120 260Z',
      CREAM,
      edge,
    ) +
    ellipse(0, -140, 208, 190, CREAM, edge) +
    ellipse(0, -134, 156, 128, mix(DARK, second, 0.35), edge) +
    line('M-100 -180Q-80 -230 -20 -238', CREAM, 17) +
    circle(66, -90, 30, third) +
    rect(-72, 100, 144, 92, main, { rx: 16, ...edge }) +
    circle(-34, 146, 17, second) +
    circle(18, 146, 17, third) +
    both(rect(190, -180, 44, 92, second, { rx: 18, ...edge })),
};

export const thingColours = (random: Random, { ground, warm, cool }: Sheet): Colours => {
  const [main, second, third] = random.mixed(visible([...warm, ...cool.slice(0, 1)], ground, 0.15));
  return { main, second, third, green: mix(random.pick(cool), '#6BAA5B', 0.4) };
};

function thing(sheet: Sheet): string {
  const { width, height, random, ground, ink, guest, subject, isPrint } = sheet;
  const picked = thingColours(random, sheet);
  const size = Math.min(width, height);
  const back = mix(ground, random.pick(sheet.cool), 0.35);
  const behind = random.pick([
    () => circle(width / 2, height / 2, size * 0.43, back),
    () => place({ x: width / 2, y: height / 2 }, fill(star(20, size * 0.48, size * 0.41), back)),
    () =>
      times(12, (index) =>
        place(
          {
            x: (width * ((index % 3) + 0.5)) / 3 + random.between(-60, 60),
            y: (height * (Math.floor(index / 3) + 0.5)) / 4,
            turn: random.between(0, 90),
          },
          random.chance(0.5) ? fill(star(4, 34, 9), back) : circle(0, 0, 15, mix(ground, ink, 0.2)),
        ),
      ),
    () =>
      fill(
        curve(
          around(8, () => size * random.between(0.38, 0.48)),
          true,
        ),
        back,
        { transform: `translate(${width / 2} ${height / 2})` },
      ),
  ])();
  if (guest)
    return (
      behind +
      onDisc(guest, {
        x: width / 2,
        y: height / 2,
        radius: size * 0.39,
        colour: mix(picked.second, CREAM, 0.45),
        rim: DARK,
      })
    );
  const turn = random.between(-8, 8);
  return (
    (isPrint ? '' : behind) +
    place(
      { x: width / 2, y: height / 2 + 24, scale: size / 1130, turn },
      THINGS[subject]!(picked, random),
    )
  );
}

/** Several things, cut out with a white border. */
function stickers(sheet: Sheet): string {
  const { width, height, random, guest } = sheet;
  const rows = height > width * 1.15 ? 3 : 2;
  const columns = width > height * 1.15 ? 3 : 2;
  const names = random.shuffled(Object.keys(THINGS));
  const size = Math.min(width / columns, height / rows);
  const radius = Math.min(width, height) * 0.36;
  const things = times(rows * columns, (index) => {
    const x = (width * ((index % columns) + 0.5)) / columns;
    const y = (height * (Math.floor(index / columns) + 0.5)) / rows + 10;
    if (guest && Math.hypot(x - width / 2, y - height / 2) < radius * 1.15) return '';
    const drawn = THINGS[names[index % names.length]!]!(thingColours(random, sheet), random);
    const border = drawn
      .replace(/(fill|stroke)="(#[^"]+|none)"/g, (text, name, value) =>
        value === 'none' ? text : `${name}="#FFFFFF"`,
      )
      .replace(
        /stroke-width="(\d+(\.\d+)?)"/g,
        (_text, wide) => `stroke-width="${Number(wide) + 62}"`,
      );
    return place(
      {
        x,
        y,
        turn: random.between(-13, 13),
        scale: size / 960,
      },
      border,
      drawn,
    );
  });
  if (!guest) return things;
  return (
    things +
    place({ x: width / 2, y: height / 2 }, circle(0, 0, radius * 1.08, '#FFFFFF')) +
    onDisc(guest, { x: width / 2, y: height / 2, radius, colour: mix(sheet.warm[0]!, CREAM, 0.5) })
  );
}

function planets({ width, height, random, ground, ink, warm, tones, guest }: Sheet): string {
  const size = Math.min(width, height);
  const colours = random.mixed(visible(tones, ground));
  const sky = times(60, () =>
    circle(
      random.between(0, width),
      random.between(0, height),
      random.between(1.5, 5),
      random.chance(0.8) ? ink : warm[0]!,
    ),
  );
  const sparkles = times(5, () =>
    place(
      { x: random.between(0.08, 0.92) * width, y: random.between(0.06, 0.94) * height },
      fill(star(4, random.between(18, 36), 6), ink),
    ),
  );
  const planet = (
    x: number,
    y: number,
    r: number,
    colour: string,
    second: string,
    ring: boolean,
  ) => {
    const bands = times(5, (index) =>
      place(
        { y: -r + index * r * 0.44 },
        ellipse(
          0,
          r * 0.2,
          r * 1.2,
          r * (index % 2 ? 0.08 : 0.13),
          index % 2 ? second : mix(colour, '#FFFFFF', 0.25),
        ),
      ),
    );
    const spots = times(7, () =>
      circle(
        ...polar(random.between(0, r * 0.8), random.between(0, 360)),
        r * random.between(0.07, 0.2),
        mix(colour, ground, 0.3),
      ),
    );
    const halo = (half: string) =>
      line(half, second, r * 0.11, { strokeLinecap: 'butt' }) +
      line(half, mix(second, '#FFFFFF', 0.5), r * 0.025);
    return place(
      { x, y, turn: random.between(-28, -8) },
      ring ? halo(`M${-r * 1.6} 0A${r * 1.6} ${r * 0.42} 0 0 1 ${r * 1.6} 0`) : '',
      clipped(
        circle(0, 0, r, 'black'),
        circle(0, 0, r, colour),
        random.chance(0.6) ? bands : spots,
        circle(r * 0.42, r * 0.32, r * 1.24, 'none', {
          stroke: mix(colour, ground, 0.55),
          strokeWidth: r * 0.5,
          opacity: 0.45,
        }),
      ),
      ring ? halo(`M${-r * 1.6} 0A${r * 1.6} ${r * 0.42} 0 0 0 ${r * 1.6} 0`) : '',
    );
  };
  if (guest) {
    const radius = size * 0.32;
    const middle = { x: width / 2, y: height / 2 };
    const orbits = [1.16, 1.34, 1.52].map((share, index) => {
      const [x, y] = polar(radius * share, [-40, 150, 62][index]!);
      return (
        circle(middle.x, middle.y, radius * share, 'none', {
          stroke: mix(ground, ink, 0.45),
          strokeWidth: 4,
        }) +
        planet(
          middle.x + x,
          middle.y + y,
          size * [0.045, 0.06, 0.05][index]!,
          colours[index]!,
          ink,
          index === 1,
        )
      );
    });
    return (
      sky +
      sparkles +
      orbits.join('') +
      onDisc(guest, { ...middle, radius, colour: mix(colours[0], '#FFF8EC', 0.3) })
    );
  }
  if (random.chance(0.4)) {
    const orbits = [0.16, 0.24, 0.33, 0.42].map((share, index) => {
      const [x, y] = polar(size * share, random.between(0, 360));
      return (
        circle(width / 2, height / 2, size * share, 'none', {
          stroke: mix(ground, ink, 0.45),
          strokeWidth: 4,
        }) +
        circle(
          width / 2 + x,
          height / 2 + y,
          size * random.between(0.02, 0.045),
          colours[index % 4]!,
        )
      );
    });
    return (
      sky +
      orbits.join('') +
      place(
        { x: width / 2, y: height / 2 },
        fill(star(16, size * 0.12, size * 0.085), warm[0]!),
        circle(0, 0, size * 0.08, mix(warm[0]!, '#FFFFFF', 0.35)),
      )
    );
  }
  return (
    sky +
    sparkles +
    planet(
      width * random.between(0.42, 0.58),
      height * 0.47,
      size * random.between(0.2, 0.26),
      colours[0],
      colours[1],
      true,
    ) +
    planet(width * 0.2, height * 0.18, size * 0.085, colours[2], colours[3], false) +
    planet(width * 0.83, height * 0.82, size * 0.12, colours[1], colours[2], false)
  );
}

const CARDS = ['THE MOON', 'THE SUN', 'THE EYE', 'THE HAND', 'THE STAR', 'THE CUP'] as const;
type Card = [latin: (typeof CARDS)[number], number: string, draw: () => string, chinese: string];
/** A card of an invented deck: fine golden lines on a dark ground. */
function arcana({ width, height, ground, ink, warm, words, guest, subject }: Sheet): string {
  const gold = lightness(ground) < 0.5 ? mix(warm[0]!, '#F3D28A', 0.55) : ink;
  const cards: Card[] = [
    [
      'THE MOON',
      'XVIII',
      () =>
        fill('M70 -210A220 220 0 1 0 70 210A236 236 0 0 1 70 -210Z', gold) +
        line('M-128 -30q24 22 48 0M-60 70q-30 24 -60 4', ground, 10) +
        times(3, (index) =>
          place(
            { x: 130 + index * 20, y: -100 + index * 100 },
            fill(star(4, 44 - index * 9, 9), ink),
          ),
        ),
      '月亮',
    ],
    [
      'THE SUN',
      'XIX',
      () =>
        times(16, (index) =>
          place(
            { turn: index * 22.5 },
            index % 2
              ? line('M0 -190V-290', gold, 10)
              : fill('M-30 -178Q0 -230 0 -310Q0 -230 30 -178Z', gold),
          ),
        ) +
        circle(0, 0, 160, gold) +
        both(line('M34 -20q26 -20 52 0', ground, 10)) +
        line('M0 -10V34M-40 74Q0 104 40 74', ground, 10),
      '太阳',
    ],
    [
      'THE EYE',
      'IX',
      () =>
        fill('M-270 0Q0 -230 270 0Q0 230 -270 0Z', 'none', { stroke: gold, strokeWidth: 14 }) +
        circle(0, 0, 104, gold) +
        circle(0, 0, 50, ground) +
        circle(26, -24, 15, ink) +
        times(9, (index) => place({ turn: -68 + index * 17 }, line('M0 -210V-290', gold, 9))),
      '眼睛',
    ],
    [
      'THE HAND',
      'V',
      () =>
        fill(
          'M-120 270V60Q-190 0 -206 -60Q-196 -96 -160 -70L-116 -14V-210Q-92 -246 -68 -210V-60V-260Q-42 -296 -18 -260V-60V-246Q8 -282 34 -246V-56V-190Q60 -226 86 -190V90Q86 170 60 200V270Z',
          ground,
          { stroke: gold, strokeWidth: 12, strokeLinejoin: 'round' },
        ) +
        fill('M-90 90Q-16 20 58 90Q-16 160 -90 90Z', gold) +
        circle(-16, 90, 24, ground),
      '手',
    ],
    [
      'THE STAR',
      'XVII',
      () =>
        fill(star(8, 280, 84), 'none', { stroke: gold, strokeWidth: 12, strokeLinejoin: 'round' }) +
        fill(star(8, 190, 56), gold) +
        circle(0, 0, 36, ground),
      '星星',
    ],
    [
      'THE CUP',
      'II',
      () =>
        fill('M-160 -140H160Q160 60 30 90V200H110V240H-110V200H-30V90Q-160 60 -160 -140Z', gold) +
        line('M-110 -90Q-100 20 -40 40', ground, 10) +
        [-90, 0, 90].map((x) => place({ x, y: -150 }, fill(leaf(110, 40), ink))).join('') +
        place({ y: -300 }, fill(star(4, 50, 10), gold)),
      '圣杯',
    ],
  ];
  // "The moon" and "月亮" both name the card.
  const named =
    words &&
    cards.find((card) => words.toUpperCase().startsWith(card[0]) || words.startsWith(card[3][0]!));
  const [latin, number, drawn, chinese] = named || cards.find(([name]) => name === subject)!;
  const title = guest ? (words ?? '').toUpperCase() : words && isChinese(words) ? chinese : latin;
  const wide = Math.min(width * 0.84, height * 0.62);
  const tall = Math.min(height * 0.9, wide * 1.5);
  const frame = (inset: number, thick: number) =>
    rect(
      (width - wide) / 2 + inset,
      (height - tall) / 2 + inset,
      wide - inset * 2,
      tall - inset * 2,
      'none',
      { stroke: gold, strokeWidth: thick, rx: 26 },
    );
  const corners = [
    [-1, -1],
    [1, -1],
    [-1, 1],
    [1, 1],
  ]
    .map(([x, y]) =>
      place(
        { x: width / 2 + x! * (wide / 2 - 62), y: height / 2 + y! * (tall / 2 - 62) },
        fill(star(4, 27, 7), gold),
      ),
    )
    .join('');
  const scale = wide / 840;
  const face = isChinese(title) ? 'text' : 'poster';
  const size = (isChinese(title) ? 58 : 50) * scale;
  const foot = height / 2 + tall / 2 - 54;
  // Between the stars in the corners, and below the picture.
  const room = { width: wide - 220, height: tall / 2 - wide * 0.41 - 40 };
  const caption = () => {
    const short = row(title, face, 0.3);
    if (short.width * size < room.width)
      return short.draw(width / 2, foot - 22 * scale, size, gold);
    const box = { x: (width - room.width) / 2, y: foot + 10, ...room };
    const long = paragraph(title, box, { face, colour: gold, largest: size, stand: 'top' });
    return place({ y: -long.height }, long.markup);
  };
  return (
    frame(0, 10) +
    frame(20, 4) +
    corners +
    circle(width / 2, height / 2, wide * 0.385, 'none', {
      stroke: mix(ground, gold, 0.5),
      strokeWidth: 4,
      strokeDasharray: '3 17',
      strokeLinecap: 'round',
    }) +
    lettering(number, width / 2, height / 2 - tall / 2 + 54, {
      size: 44 * scale,
      weight: 0.11,
      spacing: 0.2,
      colour: gold,
    }) +
    (guest
      ? onDisc(guest, {
          x: width / 2,
          y: height / 2,
          radius: wide * 0.36,
          colour: guest.isPhoto ? 'none' : mix(ground, gold, 0.12),
          rim: gold,
        })
      : place({ x: width / 2, y: height / 2, scale }, drawn())) +
    (guest && !words
      ? place(
          { x: width / 2, y: foot - 22 * scale },
          ...[-1, 0, 1].map((x) =>
            place({ x: x * 70 * scale }, fill(star(4, x ? 22 : 34, 7), gold)),
          ),
        )
      : caption())
  );
}

/** Left halves of small pictures; the right half mirrors them. Digits choose a colour. */
const PIXELS = [
  [
    '......',
    '..11..',
    '.1221.',
    '122221',
    '124222',
    '122222',
    '122222',
    '.12222',
    '..1222',
    '...122',
    '....12',
    '.....1',
  ],
  [
    '11....',
    '1211..',
    '122111',
    '122222',
    '122222',
    '121222',
    '121222',
    '122242',
    '132224',
    '.12222',
    '..1111',
    '......',
  ],
  [
    '....11',
    '...122',
    '..1222',
    '.12422',
    '122222',
    '122242',
    '122222',
    '111111',
    '...144',
    '...144',
    '...144',
    '....11',
  ],
  [
    '...111',
    '..1222',
    '.12222',
    '122222',
    '124122',
    '124122',
    '122222',
    '122222',
    '122222',
    '122222',
    '121221',
    '.1.11.',
  ],
  [
    '...111',
    '...133',
    '...111',
    '....14',
    '...144',
    '..1444',
    '.14444',
    '.12222',
    '122422',
    '122222',
    '.12222',
    '..1111',
  ],
  [
    '......',
    '.....1',
    '1....1',
    '21..12',
    '221122',
    '222222',
    '223222',
    '222223',
    '222222',
    '111111',
    '133333',
    '111111',
  ],
  [
    '.1.11.',
    '121221',
    '122122',
    '122222',
    '.12222',
    '..1222',
    '...111',
    '.....3',
    '33...3',
    '.33..3',
    '..3333',
    '.....3',
  ],
];

function pixels({ width, height, random, ground, ink, warm, cool, guest }: Sheet): string {
  const size = Math.min(width, height);
  const dark = lightness(ground) < 0.45 ? mix(ground, '#000000', 0.5) : ink;
  const draw = (x: number, y: number, cell: number, picture: string[]) => {
    const [second, third] = random.mixed(visible([...warm, ...cool], ground));
    const paints: Record<string, string> = {
      1: dark,
      2: second,
      3: third === second ? CREAM : third,
      4: CREAM,
    };
    const cells = picture
      .flatMap((row, line0) =>
        [...row, ...[...row].reverse()].map((value, column) =>
          paints[value]
            ? rect(
                x + (column - 6) * cell,
                y + (line0 - 6) * cell,
                cell + 0.6,
                cell + 0.6,
                paints[value],
              )
            : '',
        ),
      )
      .join('');
    // Without soft edges no lines show between the cells.
    return el('g', { shapeRendering: 'crispEdges' }, cells);
  };
  if (guest)
    return (
      [0.13, 0.5, 0.87]
        .flatMap((x, column) =>
          [0.1, 0.9].map((y, row) =>
            draw(width * x, height * y, size * 0.014, PIXELS[(column * 2 + row) % PIXELS.length]!),
          ),
        )
        .join('') +
      onDisc(guest, { x: width / 2, y: height / 2, radius: size * 0.4, colour: 'none' })
    );
  if (random.chance(0.5))
    return (
      draw(width / 2, height / 2, size * 0.064, random.pick(PIXELS)) +
      times(14, () =>
        rect(
          Math.floor(random.between(1, 24)) * (width / 25),
          Math.floor(random.between(1, 24)) * (height / 25),
          20,
          20,
          mix(ground, warm[0]!, 0.5),
        ),
      )
    );
  const columns = 3;
  const rows = Math.round((columns * height) / width);
  return times(columns * rows, (index) =>
    draw(
      (width * ((index % columns) + 0.5)) / columns,
      (height * (Math.floor(index / columns) + 0.5)) / rows,
      (width / columns) * 0.062,
      PIXELS[(index * 5 + random.whole(0, 5)) % PIXELS.length]!,
    ),
  );
}

/** A window flower cut from folded paper. */
function papercut({ width, height, random, ground, warm, words, guest }: Sheet): string {
  const paper =
    lightness(ground) < 0.45 ? mix(warm[0]!, '#F7D07A', 0.4) : mix(warm[0]!, '#D2232A', 0.6);
  const folds = random.pick([6, 8, 10]);
  const wedge = 360 / folds;
  const hole = (shape: string) => fill(shape, ground);
  const rim = random.pick([
    () =>
      fill(
        curve(
          around(folds * 4, (index) => 450 + (index % 2 ? 24 : -14)),
          true,
        ),
        paper,
      ),
    () => fill(star(folds * 3, 480, 430), paper),
    () =>
      circle(0, 0, 450, paper) +
      times(folds * 3, (index) => circle(...polar(450, (index * 360) / (folds * 3)), 30, paper)),
  ])();
  const narrow = 8 / folds;
  const cuts = [
    random.pick([
      leaf(150, 64 * narrow),
      leaf(170, 44 * narrow),
      'M0 0Q-50 -80 0 -150Q50 -80 0 0Z',
    ]),
    random.pick([
      'M-60 0Q0 -60 60 0Q0 -24 -60 0Z',
      'M-50 0L0 -44L50 0L0 -16Z',
      'M-54 -10A54 54 0 0 1 54 -10A70 70 0 0 0 -54 -10Z',
    ]),
  ];
  const ring = (radius: number, scale: number, turn: number, ...content: string[]) =>
    times(folds, (index) =>
      place({ turn: index * wedge + turn }, place({ y: -radius, scale }, ...content)),
    );
  const word = words ?? random.pick(['福', '喜', '春', '吉', '']);
  // A longer wish takes more of the middle, and the cuts around it move outwards.
  const letters = isChinese(word) ? [...word].length : word.length / 2;
  const heart = guest ? 300 : letters > 4 ? 250 : letters > 1 ? 214 : 148;
  const inner = heart * 0.7;
  const middle = guest
    ? onDisc(guest, { x: 0, y: 0, radius: heart - 16, colour: ground })
    : word
      ? circle(0, 0, heart - 16, ground) +
        lockup(word, { x: -inner, y: -inner, width: inner * 2, height: inner * 2 }, 'poster').draw(
          paper,
        )
      : fill(star(folds, 120, 40), ground) + circle(0, 0, 30, paper);
  const small = heart > 148;
  return place(
    { x: width / 2, y: height / 2, scale: Math.min(width, height) / 1060 },
    rim,
    ...(small
      ? [
          ring(heart + 38, 1, 0, circle(0, 0, 13, ground)),
          ring(heart + 38, 1, wedge / 2, hole(leaf(62, 21, 0.5))),
          ring(heart + 38, 1, wedge / 4, circle(0, 0, 7, ground)),
          ring(heart + 38, 1, -wedge / 4, circle(0, 0, 7, ground)),
        ]
      : [
          ring(158, 1, 0, hole(cuts[0]!)),
          ring(196, 0.8 * narrow, wedge / 2, circle(0, 0, 26, ground), circle(0, -66, 17, ground)),
        ]),
    ring(344, narrow, 0, hole(cuts[1]!)),
    ring(
      330,
      0.95 * narrow,
      wedge / 2,
      ...[-36, 0, 36].map((turn) => place({ turn }, hole(leaf(96, 28)))),
    ),
    circle(0, 0, heart, 'none', { stroke: ground, strokeWidth: 7 }),
    middle,
  );
}

/** Fine drawing of a plant in a pot, with loose colour under it. */
function sketch({ width, height, random, ground, ink, warm, cool, guest, isPrint }: Sheet): string {
  if (guest)
    return onDisc(guest, {
      x: width / 2,
      y: height / 2,
      radius: Math.min(width, height) * 0.45,
      colour: 'none',
    });
  const pot = random.pick(visible(warm, ground));
  const wash = fill(
    curve(
      around(7, () => random.between(220, 330)),
      true,
    ),
    mix(ground, random.pick(cool), 0.4),
    { transform: 'translate(20 -120)' },
  );
  const pen = (d: string, colour = 'none') =>
    fill(d, colour, {
      stroke: ink,
      strokeWidth: 8,
      strokeLinejoin: 'round',
      strokeLinecap: 'round',
    });
  const plant = random.pick([
    () =>
      times(9, (index) =>
        place(
          { turn: -64 + index * 16 },
          pen(`M0 0Q${-30} ${-200} 0 ${-330 - (index % 3) * 50}Q30 -200 0 0Z`),
          line('M0 -40V-240', ink, 4),
        ),
      ),
    () =>
      times(7, (index) => {
        const turn = -66 + index * 22;
        return place(
          { turn },
          line('M0 0V-230', ink, 8),
          place(
            { y: -230 },
            pen('M0 0Q-110 -20 -96 -110Q-60 -170 0 -130Q60 -170 96 -110Q110 -20 0 0Z'),
            line('M0 0V-96', ink, 5),
          ),
        );
      }),
    () =>
      pen('M-90 0V-260Q-90 -360 0 -360Q90 -360 90 -260V0') +
      line('M-46 -20V-300M0 -20V-330M46 -20V-300', ink, 5) +
      pen(
        'M90 -120H150Q170 -120 170 -150V-220Q150 -250 130 -220V-170H90M-90 -170H-140V-250Q-160 -280 -180 -250V-150Q-180 -126 -150 -126H-90',
      ) +
      times(6, (index) => circle(...polar(30, index * 60 - 90), 0, ink)) +
      place(
        { y: -370 },
        ...[0, 72, 144, 216, 288].map((turn) =>
          place({ turn }, ellipse(0, -24, 15, 24, pot, { stroke: ink, strokeWidth: 7 })),
        ),
      ),
    () =>
      times(8, (index) => {
        const side = index % 2 ? 1 : -1;
        const y = -60 - index * 40;
        return (
          line('M0 0Q20 -200 0 -390', ink, 8) +
          place(
            { x: 8, y, turn: side * 56 },
            pen(leaf(190 - index * 9, 70)),
            line('M0 0V-130', ink, 5),
          )
        );
      }),
  ])();
  return place(
    { x: width / 2, y: height * 0.62, scale: Math.min(width, height) / 900 },
    isPrint ? '' : wash,
    fill('M-146 10H146L112 252H-112Z', pot, { transform: 'translate(16 12)' }),
    plant,
    pen('M-150 0H150V52H-150ZM-132 52L-106 250H106L132 52'),
    line('M-230 252H250', ink, 8),
  );
}

export const things = {
  thing: { draw: thing, subjects: Object.keys(THINGS) },
  stickers: { draw: stickers },
  planets: { draw: planets, scene: true, palettes: DARK_PALETTES },
  arcana: { draw: arcana, subjects: CARDS, palettes: DARK_PALETTES },
  pixels: { draw: pixels },
  papercut: { draw: papercut, palettes: LIGHT_PALETTES },
  sketch: { draw: sketch, palettes: LIGHT_PALETTES },
} satisfies Record<string, Style>;

import { fill, line, place, rect, times, type Point } from '../svg';
import { crease } from './folds';
import type { Fold, Piece } from './relief';

const WHITE = 'white';
const shape = (d: string) => fill(d, WHITE);
const stitch = (d: string, depth = 5, width = 3.5) => ({
  shape: line(d, WHITE, width),
  depth,
  soft: 1.6,
});
const fold = (rise: number, soft: number, width: number, ...points: Point[]): Fold => ({
  shape: crease(points, width),
  rise,
  soft,
});
const turned = (markup: string) => place({ x: 900, flip: true }, markup);
/** The same piece on the other side of the body; its folds are its own. */
const opposite = (piece: Piece, folds = piece.folds): Piece => ({
  ...piece,
  shape: turned(piece.shape),
  folds: folds?.map((one) => ({ ...one, shape: turned(one.shape) })),
  seams: piece.seams?.map((seam) => ({ ...seam, shape: turned(seam.shape) })),
});
const ribs = (count: number, from: Point, step: number, [across, down]: Point, bow = 0) => ({
  shape: times(count, (index) => {
    const y = from[1] + Math.sin((index / (count - 1)) * Math.PI) * bow;
    return line(`M${from[0] + index * step} ${y}l${across} ${down}`, WHITE, 2.6);
  }),
  depth: 4,
  soft: 1,
});

const hoodieSleeve: Piece = {
  shape: shape(
    'M684 272C728 290 752 330 768 384C790 460 812 540 816 610C830 690 826 790 830 884Q784 904 736 896C728 820 716 760 716 690C694 630 690 560 662 500C656 420 660 330 684 272Z',
  ),
  lift: 4,
  swell: 26,
  edge: 34,
  waves: 14,
  folds: [
    fold(17, 7, 19, [700, 470], [752, 500], [800, 520]),
    fold(15, 7, 16, [706, 540], [750, 560], [806, 548]),
    fold(14, 8, 19, [724, 640], [770, 650], [812, 676]),
    fold(15, 7, 16, [738, 770], [780, 790], [822, 786]),
    fold(12, 6, 14, [742, 840], [784, 850], [826, 836]),
    fold(15, 9, 24, [700, 330], [730, 420], [748, 520]),
  ],
};
const otherSleeveFolds = [
  fold(18, 8, 20, [696, 440], [744, 486], [796, 494]),
  fold(13, 7, 15, [712, 580], [756, 590], [812, 606]),
  fold(16, 8, 20, [722, 690], [768, 716], [818, 712]),
  fold(13, 6, 15, [740, 820], [784, 812], [826, 826]),
  fold(16, 10, 26, [704, 320], [740, 400], [752, 470]),
];
const cuff: Piece = {
  shape: shape('M734 890Q784 902 831 880L838 940Q792 960 742 950Z'),
  lift: 0,
  swell: 15,
  edge: 16,
  seams: [ribs(14, [738, 884], 7.2, [8, 70])],
};
const hoodieBody: Piece = {
  shape: shape(
    'M330 226C290 236 246 250 212 278C228 340 240 420 238 520C226 600 214 700 222 780C212 860 216 930 232 992Q450 1016 668 992C686 930 690 850 678 780C688 690 674 600 662 520C660 420 672 340 688 278C654 250 610 236 570 226Q450 262 330 226Z',
  ),
  lift: 5,
  swell: 26,
  edge: 46,
  waves: 30,
  tall: 2.6,
  folds: [
    fold(22, 10, 30, [252, 470], [300, 560], [330, 690]),
    fold(19, 10, 26, [648, 470], [610, 580], [560, 680]),
    fold(17, 9, 24, [246, 600], [290, 720], [296, 800]),
    fold(15, 9, 24, [654, 620], [620, 740], [612, 800]),
    fold(14, 12, 34, [380, 400], [400, 520], [390, 640]),
    fold(12, 12, 34, [520, 400], [512, 560], [530, 690]),
    fold(17, 8, 21, [262, 900], [250, 950], [256, 990]),
    fold(16, 8, 21, [640, 880], [652, 950], [644, 990]),
    fold(12, 7, 16, [330, 962], [336, 980], [332, 1000]),
    fold(12, 7, 16, [430, 966], [434, 985], [430, 1005]),
    fold(12, 7, 16, [560, 962], [552, 985], [558, 1000]),
  ],
  seams: [stitch('M684 272C662 330 656 420 662 500M216 272C238 330 244 420 238 500', 6, 4)],
};
const hem: Piece = {
  shape: shape('M231 986Q450 1010 669 986L662 1060Q450 1086 238 1060Z'),
  lift: 0,
  swell: 17,
  edge: 18,
  seams: [ribs(61, [234, 984], 7.2, [0, 86], 12)],
};
const hoodieRest = [
  hoodieSleeve,
  opposite(hoodieSleeve, otherSleeveFolds),
  cuff,
  opposite(cuff),
  hoodieBody,
  hem,
];

const hoodieFront: Piece[] = [
  ...hoodieRest,
  {
    shape: shape('M306 800Q450 812 594 800L646 950Q450 972 254 950Z'),
    lift: 3,
    swell: 9,
    edge: 20,
    waves: 10,
    tall: 2,
    folds: [
      fold(12, 9, 24, [360, 830], [380, 890], [370, 950]),
      fold(11, 9, 24, [540, 840], [530, 900], [545, 950]),
    ],
    seams: [stitch('M314 814Q450 826 586 814M316 812L268 940M584 812L632 940')],
  },
  // The inside of the hood, and around it the hood itself.
  {
    shape: shape('M350 250C330 150 390 92 450 92C510 92 570 150 550 250Q450 330 350 250Z'),
    lift: 2,
    swell: 8,
    edge: 30,
    waves: 6,
  },
  {
    shape: shape(
      'M330 240C290 140 366 66 450 66C534 66 610 140 570 240C560 296 506 336 450 352C394 336 340 296 330 240ZM374 226C386 272 416 302 450 318C484 302 514 272 526 226C540 158 498 124 450 124C402 124 360 158 374 226Z',
    ),
    lift: 10,
    swell: 24,
    edge: 22,
    waves: 8,
    folds: [
      fold(14, 7, 16, [346, 150], [340, 210], [368, 286]),
      fold(14, 7, 16, [556, 160], [558, 224], [532, 290]),
    ],
    seams: [stitch('M360 226C374 284 410 316 450 334C490 316 526 284 540 226')],
  },
  {
    shape: line('M412 318Q400 400 414 466', WHITE, 10),
    lift: 4,
    swell: 6,
    edge: 5,
    material: 'trim',
  },
  {
    shape: line('M488 318Q504 386 490 446', WHITE, 10),
    lift: 4,
    swell: 6,
    edge: 5,
    material: 'trim',
  },
];

const hoodieBack: Piece[] = [
  ...hoodieRest,
  {
    shape: shape(
      'M318 230C296 120 376 62 450 62C524 62 604 120 582 230C590 330 524 384 450 392C376 384 310 330 318 230Z',
    ),
    lift: 8,
    swell: 30,
    edge: 50,
    waves: 10,
    folds: [
      fold(16, 9, 24, [350, 170], [346, 250], [392, 340]),
      fold(16, 9, 24, [550, 160], [556, 250], [512, 344]),
    ],
    seams: [stitch('M450 64V390', 6)],
  },
];

const strap = (d: string, lift: number): Piece => ({
  shape: line(d, WHITE, 40).replace('round', 'butt'),
  lift,
  swell: 7,
  edge: 9,
  waves: 5,
  seams: [stitch(d, 0)],
});
const tote: Piece[] = [
  strap('M336 450C330 250 356 140 450 140C544 140 570 250 564 450', 3),
  {
    shape: shape(
      'M196 420Q450 430 704 420C700 640 716 860 722 1062Q450 1086 178 1062C184 860 200 640 196 420Z',
    ),
    lift: 7,
    swell: 20,
    edge: 40,
    waves: 22,
    tall: 2.4,
    folds: [
      fold(17, 11, 28, [250, 480], [262, 640], [236, 840]),
      fold(16, 11, 28, [650, 470], [640, 640], [668, 860]),
      fold(13, 12, 30, [330, 470], [344, 560], [330, 690]),
      fold(12, 12, 30, [566, 470], [560, 560], [576, 660]),
      fold(12, 9, 22, [330, 1060], [350, 970], [326, 900]),
      fold(12, 9, 22, [590, 1064], [570, 980], [594, 910]),
    ],
    seams: [stitch('M198 462Q450 472 702 462', 4)],
  },
  strap('M318 498C312 250 350 156 450 156C550 156 588 250 582 498', 6),
  {
    shape: rect(296, 446, 44, 60, WHITE) + rect(560, 446, 44, 60, WHITE),
    lift: 2,
    swell: 5,
    edge: 8,
    seams: [
      stitch('M302 452h32v48h-32zM302 452l32 48M334 452l-32 48', 3, 2.6),
      stitch('M566 452h32v48h-32zM566 452l32 48M598 452l-32 48', 3, 2.6),
    ],
  },
];

const cushion: Piece[] = [
  {
    shape: shape(
      'M150 318Q450 352 750 318Q772 312 766 336Q730 630 766 924Q772 948 748 942Q450 908 152 942Q128 948 134 924Q170 630 134 336Q128 312 150 318Z',
    ),
    lift: 4,
    swell: 92,
    edge: 150,
    waves: 16,
    folds: [
      fold(14, 9, 26, [160, 344], [214, 392], [290, 440]),
      fold(14, 9, 26, [742, 346], [690, 396], [620, 430]),
      fold(14, 9, 26, [164, 912], [220, 862], [286, 830]),
      fold(14, 9, 26, [740, 910], [684, 862], [612, 834]),
      fold(9, 8, 20, [176, 420], [216, 450], [262, 470]),
      fold(9, 8, 20, [720, 850], [680, 820], [640, 806]),
    ],
  },
];
const cushionBack: Piece[] = cushion.map((piece) => ({
  ...piece,
  seams: [stitch('M168 800Q450 790 732 800', 12, 6), stitch('M168 812Q450 802 732 812', 3, 2.6)],
}));

const sticker: Piece[] = [
  {
    shape: rect(230, 400, 440, 440, WHITE, { rx: 110 }),
    lift: 2.2,
    swell: 1.4,
    edge: 8,
    waves: 1.4,
  },
  {
    shape: shape('M668 738Q640 800 570 838Q600 760 668 738Z'),
    lift: 7,
    swell: 5,
    edge: 22,
  },
];

const hanger = (y: number): Piece[] => [
  {
    shape: line(
      `M450 ${y}V${y - 40}C450 ${y - 66} 490 ${y - 70} 490 ${y - 100}C490 ${y - 138} 430 ${y - 138} 430 ${y - 98}`,
      WHITE,
      7,
    ),
    lift: 10,
    swell: 4,
    edge: 4,
    material: 'trim',
  },
  {
    shape: shape(
      `M230 ${y + 96}Q340 ${y - 4} 450 ${y - 14}Q560 ${y - 4} 670 ${y + 96}L660 ${y + 112}Q560 ${y + 30} 450 ${y + 24}Q340 ${y + 30} 240 ${y + 112}Z`,
    ),
    lift: 9,
    swell: 12,
    edge: 12,
    material: 'prop',
  },
];

const teeSleeve: Piece = {
  shape: shape(
    'M664 226C716 246 752 282 778 340C806 400 822 452 840 508Q776 556 690 560C684 510 676 470 656 430C652 350 654 290 664 226Z',
  ),
  lift: 5,
  swell: 30,
  edge: 40,
  waves: 14,
  folds: [
    fold(17, 9, 24, [690, 280], [744, 370], [772, 470]),
    fold(15, 8, 22, [680, 400], [716, 460], [724, 530]),
    fold(11, 8, 20, [764, 350], [798, 430], [810, 500]),
  ],
  seams: [stitch('M694 542Q772 536 834 490')],
};
const tee: Piece[] = [
  // The back of the neck, seen from inside.
  {
    shape: shape('M340 176Q450 196 560 176Q540 280 450 282Q360 280 340 176Z'),
    lift: 3,
    swell: 6,
    edge: 14,
    seams: [stitch('M352 200Q450 222 548 200')],
  },
  teeSleeve,
  opposite(teeSleeve, [
    fold(18, 9, 24, [686, 290], [734, 390], [756, 480]),
    fold(13, 8, 22, [684, 420], [706, 470], [712, 536]),
    fold(12, 8, 20, [772, 370], [792, 430], [816, 492]),
  ]),
  {
    shape: shape(
      'M348 178C306 198 268 212 236 226C246 300 250 360 244 430C232 560 226 680 232 800C222 900 224 990 230 1072Q450 1100 670 1072C678 990 680 900 668 800C676 680 668 560 656 430C650 360 654 300 664 226C632 212 594 198 552 178Q534 268 450 270Q366 268 348 178Z',
    ),
    lift: 8,
    swell: 30,
    edge: 56,
    waves: 36,
    tall: 3,
    folds: [
      fold(20, 12, 32, [258, 420], [310, 520], [350, 660]),
      fold(18, 12, 32, [646, 420], [598, 520], [566, 650]),
      fold(16, 11, 28, [250, 560], [286, 700], [280, 880]),
      fold(16, 11, 28, [652, 560], [620, 720], [634, 900]),
      fold(14, 12, 34, [352, 760], [372, 900], [358, 1070]),
      fold(14, 12, 34, [560, 780], [538, 920], [550, 1070]),
      fold(12, 12, 32, [456, 840], [470, 960], [460, 1080]),
      fold(12, 10, 24, [300, 226], [330, 320], [326, 420]),
      fold(12, 10, 24, [600, 226], [572, 320], [578, 410]),
    ],
    seams: [
      stitch('M664 226C652 290 650 350 656 430M236 226C248 290 250 350 244 430', 5),
      stitch('M232 1052Q450 1080 668 1052'),
    ],
  },
  {
    shape: line('M350 180Q372 272 450 274Q528 272 550 180', WHITE, 25).replace('round', 'butt'),
    lift: 3,
    swell: 6,
    edge: 8,
    seams: [stitch('M336 186Q362 290 450 292Q538 290 564 186')],
  },
];

const mug: Piece[] = [
  {
    shape: line('M646 498C780 470 812 560 796 680C780 800 716 826 646 810', WHITE, 50).replace(
      'round',
      'butt',
    ),
    lift: 40,
    swell: 44,
    edge: 26,
  },
  {
    shape: shape('M190 380Q415 330 640 380V850Q640 926 566 940Q415 956 264 940Q190 926 190 850Z'),
    lift: 6,
    swell: 10,
    edge: 14,
    form: (x, y) =>
      Math.sqrt(Math.max(0, 1 - ((x - 415) / 229) ** 2)) *
      190 *
      Math.min(1, Math.max(0, (958 - y) / 60)) ** 0.4,
  },
  {
    shape: shape('M206 384Q415 344 624 384Q600 424 415 428Q230 424 206 384Z'),
    lift: -70,
    swell: -20,
    edge: 30,
  },
];

const skin = { material: 'prop', lift: 3 } as const;
const body: Piece[] = [
  {
    ...skin,
    shape: shape(
      'M380 -60H520C518 50 528 100 590 136L650 240V1260H250V240L310 136C372 100 382 50 380 -60Z',
    ),
    swell: 70,
    edge: 60,
    folds: [
      fold(16, 12, 22, [392, -20], [412, 90], [438, 176]),
      fold(16, 12, 22, [508, -20], [488, 90], [462, 176]),
      fold(12, 9, 18, [290, 186], [366, 198], [432, 190]),
      fold(12, 9, 18, [610, 186], [534, 198], [468, 190]),
    ],
  },
];
const arm: Piece = {
  ...skin,
  shape: shape(
    'M740 430C820 430 872 500 884 600C900 720 906 800 900 880C908 980 914 1090 900 1240H792C796 1110 780 1000 776 900C760 800 742 700 736 600Z',
  ),
  swell: 66,
  edge: 70,
  folds: [
    fold(16, 16, 34, [800, 640], [842, 760], [836, 880]),
    fold(14, 12, 24, [784, 880], [820, 900], [860, 896]),
  ],
};
const sleeve: Piece = {
  shape: shape(
    'M570 150C730 190 812 250 842 322C874 400 892 500 908 616Q826 664 722 652C718 580 704 520 676 470C610 420 570 330 570 150Z',
  ),
  lift: 16,
  swell: 60,
  edge: 74,
  waves: 20,
  folds: [
    fold(26, 12, 34, [716, 250], [784, 370], [826, 520]),
    fold(22, 11, 30, [706, 400], [756, 500], [768, 620]),
    fold(17, 10, 26, [812, 330], [860, 440], [878, 590]),
  ],
  seams: [stitch('M724 632Q826 642 902 594')],
};
const STRANDS = Array.from({ length: 66 }, (_, index) => {
  const [way, stray] = [(index * 0.618) % 1, ((index * 0.414) % 1) - 0.5];
  const tip = 586 + way * 44 + stray * 40;
  const points: Point[] = [
    [500 + way * 66, -60],
    [540 + way * 74, 90],
    [580 + way * 84 + stray * 10, 250],
    [tip, 440 - Math.abs(way - 0.4) * 130 + stray * 80],
  ];
  return crease(points, 13 + stray * 8);
});
/** Falls over one shoulder, and over the print. */
const hair: Piece = {
  material: 'trim',
  lift: 3,
  swell: 12,
  edge: 26,
  shape: STRANDS.join(''),
  folds: [0, 1, 2, 3].map((first) => ({
    shape: STRANDS.filter((_, index) => index % 4 === first).join(''),
    rise: 5,
    soft: 2,
  })),
};
const teeWorn: Piece[] = [
  ...body,
  arm,
  opposite(arm, [fold(15, 14, 30, [796, 660], [850, 780], [840, 880])]),
  sleeve,
  opposite(sleeve, [
    fold(27, 12, 34, [712, 262], [770, 390], [804, 540]),
    fold(19, 11, 30, [716, 420], [744, 520], [752, 630]),
    fold(18, 10, 26, [826, 350], [850, 450], [892, 580]),
  ]),
  {
    shape: shape(
      'M336 108C296 146 246 176 208 196C224 290 226 380 214 480C206 620 216 760 206 900C196 1020 190 1130 188 1240H712C710 1130 704 1020 694 900C684 760 694 620 686 480C674 380 676 290 692 196C654 176 604 146 564 108Q540 204 450 208Q360 204 336 108Z',
    ),
    lift: 10,
    loose: 70,
    swell: 40,
    edge: 100,
    waves: 44,
    tall: 2.6,
    folds: [
      fold(34, 15, 44, [236, 430], [310, 540], [400, 600]),
      fold(31, 15, 44, [664, 440], [590, 550], [508, 620]),
      fold(28, 14, 38, [224, 560], [290, 700], [322, 860]),
      fold(28, 14, 38, [678, 570], [616, 720], [600, 890]),
      fold(24, 15, 44, [276, 860], [316, 1000], [300, 1180]),
      fold(24, 15, 44, [620, 900], [580, 1040], [596, 1200]),
      fold(19, 15, 42, [430, 820], [456, 980], [440, 1180]),
      fold(17, 12, 32, [290, 240], [322, 340], [306, 440]),
      fold(17, 12, 32, [612, 240], [580, 340], [596, 430]),
    ],
    seams: [stitch('M692 196C676 290 674 380 686 480M208 196C224 290 226 380 214 480', 6, 4)],
  },
  {
    shape: shape(
      'M336 109Q360 234 450 238Q540 234 564 109L554 106Q530 202 450 206Q370 202 346 106Z',
    ),
    lift: 4,
    swell: 8,
    edge: 10,
    seams: [stitch('M324 118Q354 236 450 240Q546 236 576 118')],
  },
  hair,
];

const cap: Piece[] = [
  {
    shape: shape('M214 668C196 470 300 330 450 326C600 330 704 470 686 668Q450 600 214 668Z'),
    lift: 12,
    swell: 150,
    edge: 190,
    waves: 5,
    folds: [
      fold(8, 12, 30, [250, 600], [262, 500], [300, 420]),
      fold(8, 12, 30, [650, 600], [638, 500], [600, 420]),
    ],
    seams: [
      stitch('M450 330V616M444 330V616M456 330V616', 3, 2.4),
      stitch('M446 332C330 372 274 480 262 652M454 332C570 372 626 480 638 652', 6, 4),
      stitch('M352 430h1M548 430h1', 14, 11),
    ],
  },
  { shape: shape('M424 330Q450 306 476 330Q450 348 424 330Z'), lift: 6, swell: 14, edge: 14 },
  {
    shape: shape(
      'M204 662Q450 574 696 662C760 706 800 772 776 812C760 836 720 810 672 784Q450 700 228 784C180 810 140 836 124 812C100 772 140 706 204 662Z',
    ),
    lift: 16,
    swell: 40,
    edge: 60,
    loose: 40,
    waves: 4,
    seams: [1, 2, 3, 4, 5].map((row) =>
      stitch(
        `M${196 - row * 10} ${672 + row * 19}Q450 ${588 + row * 20} ${704 + row * 10} ${672 + row * 19}`,
        3,
        2.4,
      ),
    ),
  },
];

/** What is photographed, by the names of the pictures. */
export const SCENES: Record<string, Piece[]> = {
  'hoodie.front': hoodieFront,
  'hoodie.back': hoodieBack,
  'tote.front': tote,
  'cushion.front': cushion,
  'cushion.back': cushionBack,
  'sticker.front': sticker,
  'tee.worn': teeWorn,
  'tee.hanging': [...hanger(190), ...tee],
  'hoodie.hanging': [...hanger(226), ...hoodieFront],
  'mug.front': mug,
  'cap.front': cap,
};

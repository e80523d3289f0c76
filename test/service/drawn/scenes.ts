/**
 * Pictures of 1600 × 900: flat planes one behind the other, paler the farther away, light from the upper left, round trees
 * and hills as the pet is round, and one warm detail that tells where we are. The panel shows only the middle, and its pet
 * stands at y 400: that place stays calm.
 */
type Drawing = readonly [name: string, draw: (tools: Tools) => string];

/** Each answers what fills a shape. */
interface Tools {
  /** From top to bottom: colours, each with its place. */
  down(...colours: string[]): string;
  /**
   * Strongest in the middle and gone at the rim, so the shape that it fills shows no edge.
   */
  glow(colour: string): string;
}

/**
 * A band over the full width. The default height of 920 goes 20 past the lower edge of the
 * picture, so no gap can show there; a band that starts lower gives its own height, such as 560
 * and 340, which ends exactly at 900.
 */
const rect = (fill: string, y = 0, h = 920, more = '') =>
  `<rect y="${y}" width="1600" height="${h}" fill="${fill}" ${more}/>`;
/**
 * `d` is only the skyline, drawn from x 0 to x 1600. The added `V920H0z` drops from its last point
 * to below the picture, goes back to the left edge and closes. `M0 708H1600` thus becomes a block
 * from y 708 to 920. A skyline that began or ended elsewhere would get a slanted or early side.
 */
const land = (d: string, fill: string, more = '') => `<path d="${d}V920H0z" fill="${fill}" ${more}/>`;
/**
 * With a `glow` as its fill this is a light without a rim; with a plain colour it is a hard disc,
 * such as a moon. Light around a body is made by drawing both at one centre, the larger glow
 * first.
 */
const disc = (x: number, y: number, r: number, fill: string, more = '') =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}" ${more}/>`;
/**
 * A glow stretches with the oval, since gradients are measured by the box of the shape they fill.
 * With 'none' as the fill and a stroke in `more`, only a ring remains, as for the ripple in the
 * tent scene.
 */
const oval = (x: number, y: number, rx: number, ry: number, fill: string, more = '') =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}" ${more}/>`;
/** Round-footed firs: x, foot and height of each. */
const firs = (fill: string, ...trees: [x: number, foot: number, height: number][]) =>
  `<path fill="${fill}" d="${trees
    .map(([x, y, h]) => {
      const w = h * 0.2;
      return `M${x} ${y - h}C${x + w * 0.5} ${y - h * 0.8} ${x + w * 1.5} ${y - h * 0.2} ${x + w} ${y - h * 0.07}Q${x} ${y + h * 0.05} ${x - w} ${y - h * 0.07}C${x - w * 1.5} ${y - h * 0.2} ${x - w * 0.5} ${y - h * 0.8} ${x} ${y - h}z`;
    })
    .join('')}"/>`;
/**
 * Scatters `count` circles over the box that starts at `x`, `y` and measures `w` by `h`. The
 * scatter is computed from `from` alone, so a picture comes out the same at each call, which
 * `Math.random` would not give. Centres stay inside the box, but a circle near its edge can reach
 * beyond it.
 */
const dots = (from: number, count: number, x: number, y: number, w: number, h: number, r: number, fill: string) => {
  // Must not start at 0: the product would stay 0, and the circles would all lie on the same
  // corner.
  let seed = from;
  const random = () => {
    // The Lehmer generator with the multiplier 16807. The product stays far below 2 to the power
    // of 53, so plain numbers hold it exactly. From 5 the first seed is 84035, which divided gives
    // about 0.00004, and the second is 1412376245, about 0.658.
    seed = (seed * 16807) % 2147483647;
    return seed / 2147483647;
  };
  // Three numbers are drawn for a circle, in the order x, y, radius; another order would move the
  // whole pattern. For the lights in the window scene, which start from 5, the first circle lands
  // at x 450 and y 611. Radii lie between half and one and a half times `r`, so 6 gives 3 to 9.
  return `<g fill="${fill}">${Array.from({ length: count }, () => `<circle cx="${Math.round(x + random() * w)}" cy="${Math.round(y + random() * h)}" r="${(r * (0.5 + random())).toFixed(1)}"/>`).join('')}</g>`;
};

/**
 * Shapes are painted in the order of the text, so the far ones come first. Firs of one call form
 * one path and share one gradient, stretched over the whole row and not over a single tree; `[430,
 * 425, 90]` has its tip at y 335 and its lower corners 18 to either side. In the lanterns scene a
 * reflection lies at 760 minus 0.36 of the lantern's y, so one at 260 shows at about 666 and a
 * higher one at 110 at about 720.
 */
const SCENES: Record<string, Drawing> = {
  tent: [
    'Rain on the tent',
    ({ down, glow }) => `
    ${rect(down('#16263f', '#25506a 30%', '#6ba3aa 43%', '#b9d3c4 50%'))}
    ${oval(480, 60, 900, 360, glow('#8fc4cc'), 'opacity=".28"')}
    ${land('M0 380C200 300 330 330 470 350C600 290 690 250 800 320C930 370 1010 270 1160 310C1320 350 1450 290 1600 350', down('#5d949f', '#a5c6bf 50%'))}
    ${firs(down('#3f7782', '#6fa4a6'), [430, 425, 90], [480, 420, 120], [530, 424, 84], [575, 420, 110], [625, 418, 76], [960, 418, 90], [1010, 422, 120], [1058, 424, 82], [1105, 424, 128], [1160, 426, 96], [1230, 430, 120], [330, 432, 116], [250, 436, 90], [150, 440, 120], [1330, 436, 90], [1450, 440, 124])}
    ${firs(down('#1f4854 30%', '#3d7278'), [60, 480, 260], [190, 470, 210], [300, 462, 270], [395, 452, 200], [488, 446, 262], [556, 436, 168], [1048, 436, 176], [1118, 446, 250], [1200, 452, 196], [1290, 460, 270], [1410, 470, 220], [1530, 480, 280])}
    ${land('M0 486C300 430 560 404 800 404C1040 404 1300 430 1600 486', down('#3d7368', '#1c3f45 45%', '#10262f'))}
    ${land('M0 640C240 590 420 600 640 640C900 690 1100 640 1260 620C1400 604 1500 612 1600 630', down('#1f474a', '#0e222b'))}
    ${oval(586, 716, 58, 9, down('#7db4b4', '#3f757c'), 'opacity=".5"')}${oval(596, 716, 20, 3, 'none', 'stroke="#cfe8e0" stroke-width="1.5" opacity=".6"')}${oval(646, 742, 26, 4, '#5b9296', 'opacity=".4"')}
    ${oval(1015, 646, 250, 62, glow('#ffc46b'), 'opacity=".55"')}${disc(1015, 590, 190, glow('#ffb65c'), 'opacity=".4"')}
    <path d="M1006 540C980 580 950 616 926 650Q1010 664 1104 650C1076 612 1040 572 1006 540z" fill="${down('#ffdb94', '#ef9b4b')}"/>
    <path d="M1006 540C1040 572 1076 612 1104 650Q1078 656 1048 658C1040 616 1026 574 1006 540z" fill="#c9683a"/>
    <path d="M1000 572C992 604 984 630 974 657Q998 660 1020 659C1016 628 1010 598 1000 572z" fill="#fff3cf"/>`,
  ],

  window: [
    'Window seat',
    ({ down, glow }) => `
    ${rect(down('#4a3047', '#2f2038'))}
    <rect x="420" y="70" width="800" height="600" rx="36" fill="${down('#1b2a55', '#45538c 70%', '#8b7fae')}"/>
    ${disc(690, 230, 62, '#f3ead2')}
    <path d="M420 560C520 470 640 520 740 500C880 470 1000 560 1220 470V670H420z" fill="#26305e"/>
    ${dots(5, 26, 450, 545, 740, 100, 6, '#ffd58a')}
    <path d="M808 70h24v600h-24zM420 352h800v20H420z" fill="#3a2540"/>
    <rect x="360" y="664" width="920" height="44" rx="20" fill="#7d5160"/>
    ${land('M0 708H1600', '#3a2540')}
    ${disc(360, 380, 420, glow('#ffb870'), 'opacity=".5"')}
    <path d="M1050 664v-40M1050 630C1010 590 970 590 950 540C1000 540 1040 570 1050 620C1050 560 1070 500 1130 480C1140 550 1100 600 1050 630z" fill="#5b9a7d" stroke="#5b9a7d" stroke-width="8"/>
    <path d="M1000 620h100l-14 72q-36 10-72 0z" fill="#d98a5f"/>
    <path d="M664 622q40-6 38 20t-44 20" fill="none" stroke="#f4e3cf" stroke-width="11"/><path d="M560 602h108v44a26 26 0 0 1-26 26h-56a26 26 0 0 1-26-26z" fill="#f4e3cf"/>
    <path d="M594 580q-16-26 4-48t2-50M630 580q-16-26 4-48" fill="none" stroke="#fff" stroke-width="9" stroke-linecap="round" opacity=".4"/>`,
  ],

  lanterns: [
    'Paper lanterns',
    ({ down, glow }) => `
    ${rect(down('#251c4d', '#5b3a7c 34%', '#c4677f 55%', '#f5a97f 62%'))}
    ${land('M0 520C160 440 330 470 560 510S1000 420 1240 470S1500 510 1600 500', '#4d3170')}
    ${rect(down('#8a4c7d', '#2b1d50'), 560, 340)}
    ${[
      [640, 260, 1.45],
      [1030, 200, 1.05],
      [520, 410, 0.9],
      [1190, 350, 1.25],
      [380, 190, 0.8],
      [970, 420, 0.7],
      [1400, 200, 0.7],
      [850, 110, 0.55],
    ]
      .map(
        ([x = 0, y = 0, s = 0]) => `<g transform="translate(${x} ${y}) scale(${s})">
      ${disc(0, 0, 130, glow('#ffb057'), 'opacity=".55"')}<path d="M-36-44Q0-58 36-44L28 44Q0 54-28 44z" fill="${down('#ffe3a3', '#f58b45')}"/></g>
      ${oval(x, 760 - y * 0.36, 40 * s, 8 * s, '#ffc27a', 'opacity=".55"')}`,
      )
      .join('')}`,
  ],

  lighthouse: [
    'The last lighthouse',
    ({ down, glow }) => `
    ${rect(down('#7fa6cf', '#bcd0de 30%', '#ffdcc0 52%', '#ffc59c 60%'))}
    ${disc(430, 470, 330, glow('#fff4da'))}${disc(430, 486, 58, '#fff6e2')}
    ${rect(down('#8fb2c6', '#3b6a90'), 520, 380)}
    ${[
      [430, 560, 200],
      [450, 600, 130],
      [410, 650, 90],
    ]
      .map(([x = 0, y = 0, w = 0]) => oval(x, y, w, 7, '#fff1d8', 'opacity=".7"'))
      .join('')}
    <g transform="translate(-110)"><path d="M900 900C920 760 980 660 1090 600C1220 560 1400 590 1740 560V920H890z" fill="${down('#4d6a66', '#26414d')}"/>
    <path d="M1128 250h64l22 346q-54 14-108 0z" fill="${down('#fffaf0', '#d9d3d8')}"/>
    <path d="M1120 360h80l5 74h-90zM1109 510h102l4 62h-110z" fill="#d8604f"/>
    <rect x="1130" y="196" width="60" height="56" rx="6" fill="#ffe08a"/><path d="M1116 198Q1160 130 1204 198zM1112 246h96v14h-96z" fill="#42414f"/></g>`,
  ],

  train: [
    'Night train',
    ({ down, glow }) => `
    ${rect(down('#0e1538', '#263574 60%', '#5f66a8'))}
    ${dots(9, 46, 0, 20, 1600, 380, 3.4, '#dfe4ff')}
    ${disc(590, 240, 300, glow('#cdd6ff'), 'opacity=".5"')}${disc(590, 240, 88, '#f4f1e2')}
    ${land('M0 620C260 470 420 590 640 560C880 460 1080 430 1280 560C1400 610 1500 560 1600 580', '#2c3876')}
    <path d="M0 560H1600V900H1500V760A100 100 0 0 0 1300 760V900H1200V760A100 100 0 0 0 1000 760V900H900V760A100 100 0 0 0 700 760V900H600V760A100 100 0 0 0 400 760V900H300V760A100 100 0 0 0 100 760V900H0z" fill="${down('#1a2150', '#0c1130')}"/>
    <path d="M300 470h850q110 6 140 90H300z" fill="#3d4788"/>
    ${Array.from({ length: 10 }, (_, i) => `<rect x="${330 + i * 82}" y="492" width="54" height="34" rx="9" fill="#ffd786"/>`).join('')}
    ${disc(1276, 540, 150, glow('#ffe9b0'), 'opacity=".6"')}${disc(1264, 540, 9, '#fff6d8')}`,
  ],

  snow: [
    'First snow',
    ({ down, glow }) => `
    ${rect(down('#93b3d6', '#dbe6f1 48%'))}
    ${disc(500, 170, 330, glow('#fff'), 'opacity=".8"')}
    ${land('M0 460C160 350 330 300 520 380S900 300 1100 360S1450 330 1600 420', '#bccfe4')}
    ${firs('#6d92ae', [120, 520, 180], [230, 520, 230], [340, 516, 170], [1260, 500, 190], [1370, 506, 250], [1490, 512, 190])}
    ${land('M0 560C320 470 620 470 860 510C1100 550 1340 500 1600 480', down('#f8fbff', '#cfdff0'))}
    <g transform="translate(-50)"><path d="M950 420l110-84 118 84v108H950z" fill="#b4523f"/><path d="M920 430l140-112 148 112-18 16-130-96-122 96z" fill="#fdfeff"/>
    <path d="M1036 452h54v76h-54z" fill="#ffd886"/><path d="M1112 352v-50h30v74z" fill="#7b4a48"/>
    <path d="M1128 286q-28-34 6-66t-4-76" fill="none" stroke="#fff" stroke-width="20" stroke-linecap="round" opacity=".7"/></g>
    ${land('M0 720C300 620 700 640 980 680C1240 710 1440 640 1600 650', down('#fff', '#dbe7f4'))}
    ${dots(3, 60, 0, 0, 1600, 880, 5, '#fff')}`,
  ],

  orchard: [
    'Orchard in May',
    ({ down, glow }) => `
    ${rect(down('#a9d4ea', '#eaf4e4 55%'))}
    ${disc(420, 160, 340, glow('#fffbe0'))}
    ${land('M0 500C300 390 620 470 860 430C1120 390 1360 450 1600 410', '#a5cf9f')}
    ${[
      [300, 470, 0.5],
      [520, 460, 0.42],
      [1330, 430, 0.5],
      [1500, 430, 0.4],
    ]
      .map(
        ([x = 0, y = 0, s = 0]) =>
          `<g transform="translate(${x} ${y}) scale(${s})"><path d="M-10 0h20v-90h-20z" fill="#8a6556"/><path d="M-110-120a80 80 0 0 1 60-110a90 90 0 0 1 150 40a66 66 0 0 1-20 120q-110 26-190-50z" fill="#f6c3d3"/></g>`,
      )
      .join('')}
    ${land('M0 640C340 500 700 500 960 560C1200 610 1400 560 1600 540', down('#86bd7e', '#4f9268'))}
    <g transform="translate(90)"><path d="M930 590C960 520 950 470 940 400L980 430L1010 380C1000 470 1000 540 1024 596z" fill="#7c5a50"/>
    <path d="M760 400a110 110 0 0 1 50-180a150 150 0 0 1 260-60a130 130 0 0 1 150 180a96 96 0 0 1-110 110a190 190 0 0 1-200 10a110 110 0 0 1-150-60z" fill="#f2a9c1"/>
    <path d="M800 330a90 90 0 0 1 50-110a130 130 0 0 1 200-50q-110 20-130 110q-60-10-120 50z" fill="#fbd3df"/></g>
    ${dots(8, 34, 640, 420, 700, 330, 8, '#fbd3df')}`,
  ],

  dunes: [
    'Dunes at dusk',
    ({ down, glow }) => `
    ${rect(down('#4c3a78', '#c7658a 34%', '#ffae7c 58%'))}
    ${disc(620, 400, 330, glow('#ffe7b0'), 'opacity=".8"')}${disc(620, 400, 104, '#fff0cd')}
    ${land('M0 520C260 450 420 500 640 470C900 430 1180 500 1600 440', '#c8657a')}
    ${land('M0 640C300 560 520 470 820 520C1000 560 1240 640 1600 560', down('#e98762', '#a9486a'))}
    <path d="M820 520C760 600 900 660 780 760C740 820 800 860 780 900H1600V560C1240 640 1000 560 820 520z" fill="${down('#a4476b', '#5a2c60')}"/>
    <g transform="translate(-110)">${disc(1120, 540, 110, glow('#ffd18a'), 'opacity=".6"')}<path d="M1066 552Q1086 494 1120 492Q1154 494 1176 560z" fill="#3b2350"/><path d="M1108 555q2-34 12-36t14 38z" fill="#ffdc96"/></g>
    ${land('M0 800C260 700 480 760 700 820C900 870 1200 840 1600 760', '#4a2858')}`,
  ],
};

/** The worlds of the journey: always the same small planet, and above it what a person has become. */
const world = (name: string, top: string, low: string, ground: string, thing: (tools: Tools) => string): Drawing => [
  name,
  (tools) =>
    `${rect(tools.down(top, `${low} 66%`))}${dots(name.length * 7, 40, 0, 0, 1600, 560, 3.2, '#fff')}${thing(tools)}${land('M0 700C400 560 1200 560 1600 700', tools.down(ground, top))}`,
];
/**
 * The path is a four-pointed star that reaches 1 unit from its centre; the control points at .14
 * pull its sides inward. `scale` makes the unit `r`, and because `translate` stands before it, the
 * position itself is not scaled. `spark(800, 440, 74)` therefore has its tips at y 366 and 514 and
 * at x 726 and 874.
 */
const spark = (x: number, y: number, r: number, color = '#fff3cf') =>
  `<path transform="translate(${x} ${y}) scale(${r})" d="M0-1Q.14-.14 1 0Q.14 .14 0 1Q-.14 .14-1 0Q-.14-.14 0-1z" fill="${color}"/>`;
/**
 * `world` paints sky, stars, the thing and last the ground, so the planet covers whatever hangs
 * too low; its crest is at y 595 in the middle. The stars start from seven times the length of the
 * name: Star and Nova share one pattern, and a name of another length moves the stars. In the
 * cluster, disc `i` turns by 2.4 radians and moves out with the root of `i`, which spreads the
 * discs evenly: 0 lies at 800, 330 and 1 at 783, 344, while the radius shrinks from 12 to about
 * 3.8.
 */
const WORLDS: Record<string, Drawing> = {
  spark: world(
    'Spark',
    '#1d2148',
    '#6a5a9c',
    '#4a4384',
    ({ glow }) => disc(800, 440, 260, glow('#ffcf8a'), 'opacity=".7"') + spark(800, 440, 74),
  ),
  glimmer: world('Glimmer', '#14304a', '#4d9a98', '#2f6f74', ({ glow }) =>
    [
      [640, 420, 44],
      [820, 280, 66],
      [990, 450, 36],
    ]
      .map(([x = 0, y = 0, r = 0]) => disc(x, y, r * 3.4, glow('#ffe9a8'), 'opacity=".7"') + spark(x, y, r))
      .join(''),
  ),
  star: world(
    'Star',
    '#2a1d52',
    '#d07a8d',
    '#7a4a80',
    ({ glow, down }) =>
      disc(800, 330, 420, glow('#ffd08a'), 'opacity=".8"') +
      `<path d="M800 170L846 274L958 286L874 360L898 470L800 414L702 470L726 360L642 286L754 274z" fill="${down('#fff1c4', '#ffb967')}" stroke="#ffd793" stroke-width="26" stroke-linejoin="round"/>`,
  ),
  nova: world(
    'Nova',
    '#1a1c4a',
    '#5a66c4',
    '#39408c',
    ({ glow }) =>
      disc(800, 340, 360, glow('#bcd0ff')) +
      `<g fill="none" stroke="#dfe7ff" stroke-width="8"><circle cx="800" cy="340" r="150"/><circle cx="800" cy="340" r="240" opacity=".5"/></g>` +
      spark(800, 340, 130),
  ),
  asterism: world(
    'Asterism',
    '#0f2740',
    '#3f7fa8',
    '#285b80',
    () =>
      `<path d="M480 420L640 260L800 330L940 200L1130 290L1060 450L800 330" fill="none" stroke="#cfe6ff" stroke-width="5" opacity=".7"/>` +
      [
        [480, 420],
        [640, 260],
        [800, 330],
        [940, 200],
        [1130, 290],
        [1060, 450],
      ]
        .map(([x = 0, y = 0]) => disc(x, y, 17, '#fff3cf'))
        .join(''),
  ),
  cluster: world(
    'Cluster',
    '#281a48',
    '#8a62b0',
    '#593f84',
    ({ glow }) =>
      disc(800, 330, 340, glow('#f0c8ff'), 'opacity=".6"') +
      Array.from({ length: 64 }, (_, i) =>
        disc(
          Math.round(800 + 23 * Math.sqrt(i) * Math.cos(i * 2.4)),
          Math.round(330 + 20 * Math.sqrt(i) * Math.sin(i * 2.4)),
          12 - i * 0.13,
          '#fff0dc',
        ),
      ).join(''),
  ),
  nebula: world(
    'Nebula',
    '#1b1740',
    '#7a4c9a',
    '#4b3578',
    ({ glow }) => oval(640, 330, 420, 200, glow('#ff9fc0')) + oval(980, 270, 420, 190, glow('#7fd0ff')),
  ),
  galaxy: world(
    'Galaxy',
    '#0d1230',
    '#38407e',
    '#232a5c',
    ({ glow }) =>
      `<g transform="rotate(-18 800 320)">${oval(800, 320, 520, 150, glow('#b9a8ff'))}${oval(800, 320, 190, 70, glow('#fff1cf'))}</g>`,
  ),
};

/** The name of a scene and its picture, as a file. */
export function scene(key: string): { name: string; svg: Uint8Array } {
  // Scenes are looked up before worlds, so a key in both would give the scene. An unknown key
  // throws nothing: it becomes the name itself, and the picture stays empty.
  const [name, draw] = SCENES[key] ?? WORLDS[key] ?? [key, () => ''];
  // New for each picture and filled while `draw` runs. The list is complete only after that, so
  // the text of the file has to be put together last.
  const defs: string[] = [];
  // Writes one gradient into `defs` and answers the reference that goes into a `fill` attribute. A
  // stop without an alpha is opaque.
  const add = (tag: string, at: string, stops: [colour: string, offset: string | number, alpha?: number][]) => {
    // Counted before the push, so the ids run fill0, fill1 and so on without a repeat inside one
    // picture. The same colours asked for twice make two gradients, which costs some text but
    // breaks nothing.
    const id = `fill${defs.length}`;
    const written = stops.map(
      ([colour, offset, alpha = 1]) => `<stop offset="${offset}" stop-color="${colour}" stop-opacity="${alpha}"/>`,
    );
    // `at` holds the direction. Left empty for a radial gradient, SVG's defaults apply: centred,
    // with a radius of half the box.
    defs.push(`<${tag} id="${id}" ${at}>${written.join('')}</${tag}>`);
    return `url(#${id})`;
  };
  // The tools are handed in rather than global, since they have to write to the `defs` of this one
  // picture. For `down`, `x2="0" y2="1"` turns the gradient from SVG's default of left to right
  // into top to bottom.
  const drawn = draw({
    down: (...colours) =>
      add(
        'linearGradient',
        'x2="0" y2="1"',
        colours.map((written, index) => {
          // Splits at the space, so a colour itself may contain none. Without a place, the first
          // colour goes to 0 and a later one to 1: '#1b2a55', '#45538c 70%', '#8b7fae' get 0, 70%
          // and 1. A colour in the middle therefore needs its place, or it would land at the end
          // too. A first colour with a place, such as 30%, stays flat above it.
          const [colour = '', offset = index ? 1 : 0] = written.split(' ');
          return [colour, offset];
        }),
      ),
    // One colour throughout, with only its alpha falling, quickly at first and then slowly, as
    // light does. An opacity on the shape multiplies with it: the glow of the world Spark has a
    // radius of 260 and an opacity of .7, so 65 away from its centre 0.6 times 0.7, or 0.42, is
    // left.
    glow: (colour) =>
      add('radialGradient', '', [
        [colour, 0],
        [colour, 0.25, 0.6],
        [colour, 0.5, 0.26],
        [colour, 0.75, 0.07],
        [colour, 1, 0],
      ]),
  });
  // The view ends at y 900, which cuts off the surplus that `rect` and `land` draw down to 920.
  // The namespace is needed for the text to count as a picture when it is loaded as a file of its
  // own.
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1600 900" width="1600" height="900"><defs>${defs.join('')}</defs>${drawn}</svg>`;
  // Encoded as UTF-8 bytes, so a length taken from it is that of the file.
  return { name, svg: new TextEncoder().encode(svg) };
}

/**
 * In the order in which the entries are written above, so moving a scene there also moves its key
 * here.
 */
export const sceneKeys = Object.keys(SCENES);
/**
 * Kept apart from the scenes, though `scene` accepts keys of both lists.
 */
export const worldKeys = Object.keys(WORLDS);

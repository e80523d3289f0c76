import { type Animation, box, fill, group, layer, line, moving, oval, path, seal, shade, still } from './shapes';

/** One end of a telephone of two cans and a string: it lies on its side, its mouth to the left. */
const can = (light: string, dark: string) => [
  group([path([-8, -11], [0, 0, 0, 0, 14, 0]), line('#ffffff', 2.6, 50)]),
  group([oval(-16, 0, 6.8, 26), fill('#4a4478')]),
  group([oval(-16, 0, 10, 32), fill('#f4f2ff')]),
  ...[-4, 5].map((x) => group([path([x, -15.5], [5, 0, 5, 31, 0, 31]), line('#ffffff', 1.6, 40)])),
  group([box(-1, 0, 30, 32), oval(14, 0, 8, 32), shade(light, dark, [-12, -16], [10, 16])]),
];

/** Nobody on the other end: the string comes off, and a seal pops in over it. */
export const unplugged: Animation = {
  v: '5.5.0',
  fr: 25,
  ip: 28,
  op: 67,
  w: 240,
  h: 214,
  assets: [],
  layers: [
    layer(
      [
        group([oval(0, 18, 9, 9), fill('#6b3d0c')]),
        group([path([0, -20], [0, 0, 0, 0, 0, 22]), line('#6b3d0c', 9)]),
        group([path([-32, -7], [3, -8, 8, -14, 16, -17]), line('#ffffff', 4, 55)]),
        group([seal(44), shade('#ffe08c', '#f29d38', [-24, -44], [28, 40])], { turn: still(15) }),
      ],
      {
        at: still([120, 52]),
        scale: moving(
          [29, [0, 0]],
          [38, [126, 126]],
          [44, [91, 91]],
          [50, [104, 104]],
          [56, [98, 98]],
          [62, [100, 100]],
        ),
      },
    ),
    layer(can('#ffb8a6', '#ea6a68'), {
      at: moving([28, [72, 139]], [40, [58, 141]]),
      scale: still([195, 195]),
      turn: moving([28, -4], [40, -13]),
    }),
    layer(can('#9a7fe2', '#e2d5ff'), {
      at: moving([28, [170, 139]], [40, [184, 141]]),
      scale: still([-195, 195]),
      turn: moving([28, 4], [40, 13]),
    }),
    layer([
      group([path([92, 132], [18, -5, 27, 4, 20, 15], [-7, 11, -2, 22, 12, 20]), line('#c78f4f', 3.4)]),
      group([path([150, 150], [-14, 5, -24, -3, -20, -13]), line('#c78f4f', 3.4)]),
    ]),
  ],
};

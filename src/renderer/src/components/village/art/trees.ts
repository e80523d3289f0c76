import { area, crown, flower, gleam, glow, line, oval, star } from './brush';

/** Trees, bushes and flowers. */
export const trees = {
  // A broad one with a branch.
  'tree-a-1':
    line('M130 222V140M130 184L92 140', 'wood', 18) +
    crown([
      [66, 122, 62, 52],
      [192, 116, 66, 56],
      [128, 74, 84, 70],
    ]),
  // Two storeys.
  'tree-a-3':
    line('M111 250V170', 'wood-2', 18) +
    crown([
      [111, 160, 102, 64],
      [108, 84, 74, 76],
    ]),
  // Cushions in flower.
  'tree-a-4':
    crown([
      [70, 92, 62, 30],
      [184, 88, 70, 34],
    ]) +
    flower(48, 60, 26) +
    flower(118, 50, 28, 'paper-1') +
    flower(196, 46, 26),
  // A bush with berries.
  'tree-a-5':
    crown([
      [76, 142, 70, 56],
      [182, 130, 74, 68],
      [122, 92, 66, 62],
    ]) +
    [
      [92, 90],
      [142, 122],
      [194, 98],
      [70, 142],
      [186, 156],
    ]
      .map(([x = 0, y = 0]) => oval(x, y, 12, 12, 'bloom-2') + gleam(x - 4, y - 4, 4, 4, 0.5))
      .join(''),
  // A cherry in blossom, with petals on their way down.
  'tree-a-7':
    line('M130 222V140M130 180L170 138', 'wood', 18) +
    crown(
      [
        [68, 124, 64, 54],
        [190, 118, 66, 58],
        [130, 74, 86, 70],
      ],
      'bloom',
    ) +
    [
      [98, 96],
      [158, 60],
      [186, 128],
      [52, 128],
      [128, 138],
    ]
      .map(([x = 0, y = 0]) => oval(x, y, 9, 7, 'paper-1', 0.7))
      .join('') +
    oval(36, 202, 9, 5, 'bloom-1') +
    oval(204, 214, 9, 5, 'bloom-1'),
  // Grass.
  'tree-a-9':
    line('M126 180Q90 130 26 118M126 180Q166 130 226 122', 'leaf-2', 18) +
    line('M126 180Q118 90 60 44M126 180Q134 80 126 20M126 180Q138 92 196 50', 'leaf-1', 18),
  // The old tree at the top, in which the stars hang.
  'tree-b-1':
    line('M122 252V170M122 214L154 182', 'wood', 20) +
    glow(122, 96, 118) +
    crown([
      [122, 134, 114, 70],
      [122, 78, 82, 74],
    ]) +
    star(122, 62, 32) +
    star(66, 128, 21) +
    star(178, 142, 24) +
    star(168, 78, 15) +
    star(112, 158, 14),
  // A cypress.
  'tree-b-3':
    line('M62 252V210', 'wood', 16) +
    area('M62 2Q122 120 110 188Q100 232 62 234Q24 232 14 188Q2 120 62 2z', 'leaf') +
    area('M56 30Q30 110 32 176Q40 120 56 30z', '#ffffff', 0.18),
  // Three flowers.
  'tree-b-4':
    line('M130 178Q110 110 62 70M130 178Q134 90 132 40M130 178Q156 110 206 78', 'leaf-2', 12) +
    area('M130 172Q92 168 78 138Q116 136 130 172zM132 172Q168 168 184 140Q146 138 132 172z', 'leaf-1') +
    flower(58, 60, 36) +
    flower(132, 34, 36, 'paper-1') +
    flower(210, 70, 34),
  // An orange tree.
  'tree-b-7':
    line('M129 250V150M129 204L172 158', 'wood', 20) +
    crown([
      [76, 128, 70, 60],
      [186, 126, 70, 62],
      [129, 84, 100, 78],
    ]) +
    [
      [80, 130],
      [146, 96],
      [192, 140],
      [92, 66],
      [136, 156],
    ]
      .map(([x = 0, y = 0]) => oval(x, y, 14, 14, 'light') + gleam(x - 5, y - 5, 5, 4, 0.6))
      .join(''),
};

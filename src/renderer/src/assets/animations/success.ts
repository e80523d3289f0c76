import { type Animation, drawn, group, layer, line, moving, path, seal, shade, still } from './shapes';

/** A green seal rolls in, and a tick is drawn on it: something was counted. */
export const success: Animation = {
  v: '5.5.0',
  fr: 30,
  ip: 0,
  op: 41,
  w: 1000,
  h: 1000,
  assets: [],
  layers: [
    layer([
      group([
        path([352, 512], [0, 0, 0, 0, 104, 100], [0, 0, 0, 0, 196, -216]),
        drawn(moving([20, 0], [40, 100])),
        line('#ffffff', 55),
      ]),
    ]),
    layer(
      [
        group([path([-242, -90], [26, -66, 72, -112, 132, -138]), line('#ffffff', 22, 35)], { turn: still(-15) }),
        group([seal(390), shade('#1fa763', '#0b8649', [-200, -360], [250, 330])]),
      ],
      {
        at: still([500, 500]),
        scale: moving([0, [0, 0]], [18, [108, 108]], [27, [100, 100]]),
        turn: moving([0, -80], [40, 15]),
      },
    ),
  ],
};

import { area, gleam, glow, lantern, line, oval } from './brush';

/** The lights. */
export const lamps = {
  // A street lamp with a roof.
  'lamp-a-3':
    line('M50 250V80', 'wood-2', 13) +
    line('M34 250H66', 'wood-2', 12) +
    lantern(16, 20, 68, 76) +
    area('M4 26L50 2L96 26Q50 14 4 26z', 'wood-2'),
  // One that hangs from a bow.
  'lamp-a-4': line('M34 250V50Q34 16 74 16Q104 16 104 44', 'wood-2', 12) + lantern(72, 42, 64, 74),
  // The gate, with a string of lights.
  'lamp-a-6':
    line('M30 250V74M229 250V74', 'wood', 20) +
    line('M10 66Q130 8 249 66', 'wood', 24) +
    line('M22 50Q130 0 236 50', 'wood-1', 5, 0.7) +
    line('M40 84Q130 150 219 84', 'wood-2', 5) +
    [
      [62, 106],
      [108, 124],
      [154, 124],
      [200, 106],
    ]
      .map(([x = 0, y = 0]) => glow(x, y, 44) + oval(x, y, 17, 20, 'lamp') + gleam(x - 5, y - 6, 5, 6, 0.7))
      .join(''),
  // One to carry.
  'lamp-a-8': line('M70 66Q130 -20 190 66', 'wood-2', 11) + lantern(52, 60, 156, 158),
  // A moon on a stick.
  'lamp-b-2':
    line('M87 250V150M60 250H114', 'wood-2', 14) +
    glow(87, 92, 132) +
    oval(87, 92, 78, 80, 'lamp') +
    oval(112, 116, 14, 12, 'lamp-2', 0.5) +
    oval(72, 130, 9, 8, 'lamp-2', 0.5) +
    gleam(62, 64, 20, 22, 0.65),
  // A mushroom that shines.
  'lamp-b-5':
    glow(82, 84, 128) +
    line('M82 246V130', 'paper', 36) +
    area('M4 132Q10 20 82 16Q154 20 160 132Q82 164 4 132z', 'lamp') +
    oval(112, 98, 13, 11, '#ffffff', 0.55) +
    oval(78, 120, 10, 8, '#ffffff', 0.5) +
    gleam(54, 70, 18, 15, 0.7),
};

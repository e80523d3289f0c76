import { area, box, gleam, glow, line, oval, star } from './brush';

/** The things that people bring along to work with, and for their breaks. */
export const things = {
  // Books.
  'tool-a-1':
    box(14, 178, 232, 62, 10, 'cloth') +
    box(176, 192, 70, 34, 5, 'paper-1') +
    box(32, 118, 196, 60, 10, 'leaf') +
    box(32, 132, 54, 32, 5, 'paper-1') +
    box(20, 62, 188, 56, 10, 'bloom') +
    box(150, 74, 58, 32, 5, 'paper-1'),
  // An easel with the plan of the day.
  'tool-a-3':
    line('M58 252L92 30M160 252L126 30', 'wood-2', 14) +
    box(10, 34, 198, 144, 14, 'wood') +
    box(24, 48, 170, 116, 8, 'cloth-2') +
    line('M78 82H160M78 112H140', 'paper-1', 11) +
    oval(52, 82, 8, 8, 'light') +
    oval(52, 112, 8, 8, 'light') +
    line('M52 140H112', 'paper-1', 11, 0.5),
  // An open book.
  'tool-a-4':
    area('M130 52Q70 12 4 44V146Q70 114 130 154Q190 114 256 146V44Q190 12 130 52z', 'wood-2') +
    area('M130 44Q70 4 8 36V134Q70 106 130 146Q190 106 252 134V36Q190 4 130 44z', 'paper') +
    line('M130 48V138', 'paper-2', 8),
  // Brushes in a pot.
  'tool-a-5':
    line('M54 130L34 34M92 130V20M124 130L146 46', 'wood-1', 15) +
    line('M36 44L32 24M92 34V12M142 58L149 38', 'bloom-2', 24) +
    area('M10 116H166L148 252H28z', 'wood') +
    line('M20 168H156M26 212H150', 'wood-2', 8),
  // A small round table.
  'tool-a-6':
    line('M46 194V80M214 194V80', 'wood-2', 18) +
    oval(130, 68, 124, 56, 'wood-2') +
    oval(130, 54, 124, 52, 'wood') +
    gleam(92, 40, 48, 13, 0.25),
  // A cup, still warm.
  'tool-a-7':
    line('M196 100Q252 94 244 144Q236 186 190 182', 'cloth-2', 22) +
    area('M26 72H208V170Q200 234 117 234Q34 234 26 170z', 'cloth') +
    oval(117, 74, 91, 28, 'wood-2') +
    gleam(56, 142, 10, 38, 0.3) +
    line('M88 40Q76 26 90 8M138 40Q126 26 140 8', 'paper-1', 10, 0.7),
  // An hourglass.
  'tool-a-8':
    area('M30 44H129Q129 104 92 131Q129 158 129 218H30Q30 158 67 131Q30 104 30 44z', 'paper', 0.9) +
    area('M46 78H113Q102 108 80 124Q58 108 46 78zM42 216Q46 180 80 172Q113 180 117 216z', 'lamp') +
    box(14, 10, 131, 34, 14, 'wood') +
    box(14, 218, 131, 34, 14, 'wood'),
  // A satchel.
  'tool-b-1':
    line('M90 60Q90 10 130 10Q170 10 170 60', 'cloth-2', 16) +
    box(26, 44, 208, 180, 54, 'cloth') +
    box(58, 128, 144, 84, 24, 'cloth-2') +
    star(130, 88, 26),
  // The telescope.
  'tool-b-3':
    line('M86 136L30 250M86 136L140 250M86 136V246', 'wood-2', 13) +
    `<g transform="rotate(-38 86 112)">${box(6, 88, 110, 50, 14, 'cloth')}${box(104, 76, 64, 74, 16, 'cloth')}${box(96, 76, 16, 74, 6, 'light')}${gleam(60, 98, 36, 5, 0.4)}</g>`,
  // A globe.
  'tool-b-6':
    line('M130 246V216M78 246H182', 'wood-2', 20) +
    line('M206 34A112 112 0 0 1 130 222', 'wood', 15) +
    oval(122, 112, 92, 92, 'cloth') +
    area(
      'M60 70Q108 38 136 66Q130 110 92 118Q60 110 60 70zM130 140Q176 116 196 144Q176 196 146 190Q126 170 130 140z',
      'leaf-1',
    ) +
    gleam(84, 62, 24, 14, 0.4),
  // A cushion on the ground.
  'tool-b-7':
    oval(130, 176, 124, 46, 'bloom-2') +
    oval(130, 152, 124, 56, 'bloom') +
    oval(130, 148, 16, 9, 'paper-1') +
    gleam(82, 130, 40, 12, 0.3),
  // A flag for a pet that has come this far.
  'tool-b-8':
    glow(34, 10, 26) +
    line('M34 252V14', 'wood-2', 14) +
    area('M38 22Q88 0 140 30Q112 58 140 92Q88 66 38 96z', 'bloom'),
};

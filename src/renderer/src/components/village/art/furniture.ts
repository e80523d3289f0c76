import { area, box, gleam, line, oval } from './brush';

/** Seats and tables. */
export const furniture = {
  // A bench with a cushion.
  'bench-a-2':
    line('M40 206V120M220 206V120', 'wood-2', 18) +
    box(14, 20, 232, 30, 14, 'wood') +
    box(14, 56, 232, 26, 13, 'wood') +
    box(8, 108, 244, 42, 16, 'wood') +
    box(30, 82, 78, 38, 16, 'cloth') +
    gleam(58, 94, 18, 6, 0.3),
  // A log with a blanket over it.
  'bench-b-2':
    box(20, 84, 220, 100, 46, 'wood') +
    oval(212, 134, 30, 46, 'paper-2') +
    oval(212, 134, 18, 30, 'wood-1') +
    oval(212, 134, 8, 14, 'paper-2') +
    area('M60 80H146V164Q104 182 60 164z', 'bloom') +
    line('M60 104H146M60 140H146', 'paper-1', 7, 0.7),
  // A low table.
  'bench-b-3':
    line('M52 204V100M208 204V100', 'wood-2', 20) +
    box(8, 24, 244, 88, 26, 'wood') +
    line('M34 56H226', 'wood-1', 7, 0.6),
  // A round one with a single foot.
  'bench-b-8':
    line('M120 250V90M62 250Q120 200 178 250', 'wood-2', 20) +
    oval(120, 64, 112, 50, 'wood-2') +
    oval(120, 50, 112, 46, 'wood') +
    gleam(86, 38, 44, 12, 0.25),
};

import { area, gleam, line, oval, star } from './brush';

/** Rocks, each with something that lives or lies on it. */
export const stones = {
  'ang-a1-8':
    area('M14 274Q4 150 74 96Q146 52 198 118Q232 176 226 274z', 'stone') +
    area('M170 276Q168 206 222 194Q284 194 288 276z', 'stone') +
    area('M56 114Q110 56 172 94Q150 128 112 112Q84 142 56 114z', 'leaf') +
    gleam(70, 160, 16, 34, 0.16),
  // A flat one to sit on.
  'ang-a2-7':
    area('M22 78V190Q150 260 278 190V78z', 'stone-2') + oval(150, 78, 130, 60, 'stone') + gleam(112, 62, 54, 16, 0.25),
  // Stones that somebody has piled up.
  'ang-a3-3':
    oval(122, 246, 112, 50, 'stone') +
    oval(116, 160, 80, 48, 'stone') +
    oval(128, 86, 52, 40, 'stone') +
    oval(122, 36, 28, 24, 'bloom') +
    gleam(84, 222, 34, 12, 0.25) +
    gleam(90, 138, 24, 11, 0.25),
  // A standing stone with a star cut into it.
  'ang-a4-6':
    area('M14 294Q8 90 54 22Q88 -12 118 40Q154 120 148 294z', 'stone') +
    area('M32 270Q26 120 62 40Q52 140 54 270z', '#ffffff', 0.16) +
    star(86, 124, 42),
  'ang-a5-2':
    area('M12 292Q10 110 62 54Q112 26 132 106Q146 190 140 292z', 'stone') +
    area('M128 294Q126 190 180 168Q238 172 246 294z', 'stone') +
    gleam(56, 120, 12, 40, 0.2) +
    line('M40 290Q44 244 18 218M40 290Q56 250 84 232M40 290Q42 236 50 206', 'leaf-1', 13),
  // A drum of rock, with moss on it.
  'ang-a6-2':
    area('M14 70Q4 220 26 284Q140 314 250 284Q270 200 260 70z', 'stone-2') +
    oval(137, 74, 124, 58, 'stone') +
    area('M150 26Q246 26 256 80Q222 104 200 82Q168 94 158 66Q136 48 150 26z', 'leaf'),
  // A crystal.
  'ang-a6-5':
    area('M14 292L40 110L96 12L160 96L198 292z', 'stone') +
    area('M96 12L88 150L14 292L40 110z', '#ffffff', 0.24) +
    area('M96 12L88 150L120 292H198L160 96z', 'stone-2', 0.35),
  // A young plant on a round one.
  'ang-a6-6':
    area('M10 292Q2 170 66 124Q150 96 196 172Q222 230 214 292z', 'stone') +
    gleam(66, 178, 16, 30, 0.2) +
    line('M112 124V58', 'leaf-2', 12) +
    area('M112 68Q56 68 44 14Q108 8 112 68zM112 76Q170 72 180 26Q120 20 112 76z', 'leaf'),
};

import { tokenUrl } from '../pet/held/tokens';
import { THROWS } from './keepsakeMotions';

type Thing = readonly [key: string, x: number, y: number, size: number, turn: number];

/** The things on the blanket, leaning on each other. The pet digs between the two layers. */
const HEAP: Readonly<Record<'back' | 'front', readonly Thing[]>> = {
  back: [
    ['hourglass', 112, -8, 84, -12],
    ['guitar', 214, -30, 120, 18],
    ['rocket', 54, 10, 96, -26],
    ['planet', 160, 14, 94, 0],
    ['wateringcan', 12, 70, 100, -6],
    ['teapot', 252, 60, 100, 8],
    ['book', 104, 66, 92, -14],
    ['headphones', 190, 70, 90, 10],
    ['polaroids', 144, 112, 80, -6],
  ],
  front: [
    ['zenpebbles', 282, 126, 80, 0],
    ['mug', 84, 136, 76, -6],
    ['candle', 222, 136, 74, 0],
    ['yarn', 20, 146, 60, 0],
  ],
};

/** The pictures of the scene. Held from before it begins: else the pile fills up before the user's eyes. */
export const loadPile = (): HTMLImageElement[] =>
  [...HEAP.back, ...HEAP.front, ...THROWS.map(({ key }) => [key] as const)].map(([key]) =>
    Object.assign(new Image(), { src: tokenUrl(key) }),
  );

/** Of every blanket that it has had, a patch. */
const PATCHES = [
  ['M112 84C132 73 158 67 184 67L182 118C146 118 112 121 80 131C90 113 100 98 112 84z', '#e8a9c4'],
  ['M184 67C212 67 240 74 262 86C274 98 284 112 294 132C262 121 222 118 182 118z', '#8fb6e8'],
  ['M80 131C112 121 146 118 182 118L180 166C132 166 84 171 38 183C46 162 62 145 80 131z', '#f0c98d'],
  ['M182 118C222 118 262 121 294 132C314 146 326 164 334 182C282 170 232 166 180 166z', '#a9d3b4'],
] as const;

const BLANKET =
  'M10 192C20 150 70 104 112 84C150 66 222 66 262 86C306 108 346 152 358 192C360 202 354 206 344 207C260 213 104 213 24 207C13 206 8 202 10 192z';

/** The pet's belongings, on a quilt that it must have had for long. */
export const Pile = ({ layer }: { layer: keyof typeof HEAP }) => (
  <svg className="pile" viewBox="0 0 368 222" aria-hidden="true">
    {layer === 'back' && (
      <>
        <linearGradient id="pile-quilt" x1=".12" y1="0" x2=".8" y2="1">
          <stop stopColor="#b9a3d6" />
          <stop offset="1" stopColor="#7a67a8" />
        </linearGradient>
        <ellipse cx="184" cy="205" rx="178" ry="12" fill="#1e1b3a" opacity=".16" />
        <path d={BLANKET} fill="url(#pile-quilt)" />
        {PATCHES.map(([d, fill]) => (
          <path key={fill} d={d} fill={fill} opacity=".3" />
        ))}
        <path
          d="M80 131C112 121 146 118 182 118S262 121 294 132M38 183C84 171 132 166 180 166S282 170 334 182M184 69L179 209"
          fill="none"
          stroke="#fff"
          strokeWidth="1.5"
          strokeDasharray="5 5"
          opacity=".5"
        />
      </>
    )}
    {HEAP[layer].map(([key, x, y, size, turn]) => (
      <image
        key={key}
        href={tokenUrl(key)}
        width={size}
        height={size}
        transform={`translate(${x} ${y}) rotate(${turn} ${size / 2} ${size / 2})`}
      />
    ))}
  </svg>
);

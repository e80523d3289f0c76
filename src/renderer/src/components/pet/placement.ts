/** Where the pivot (`px`, `py`) of an item's box lies on the plus skin, and how much larger the item is there. */
export interface ItemPlace {
  x: number;
  y: number;
  sx: number;
  sy: number;
  px: number;
  py: number;
}

const HEAD: ItemPlace = { x: 627, y: 148, sx: 0.95, sy: 0.95, px: 256, py: 256 };
const FACE: ItemPlace = { x: 632, y: 568, sx: 1.48, sy: 1.08, px: 256, py: 256 };

/** Those that would sit wrongly where the others do. */
const HATS: Record<string, Partial<ItemPlace>> = {
  'imperial-crown': { y: 130 },
  fedora: { y: 180 },
  'western-hat': { y: 120 },
  'outback-hat': { y: 200 },
  'pilgrim-hat': { y: 110 },
  'billed-cap': { y: 180 },
  'winter-hat': { y: 100 },
  'santa-hat': { y: 100 },
  'propeller-beanie': { y: 170 },
  'jester-hat': { y: 127, sx: 0.82, sy: 0.82 },
  'chef-toque': { y: 100 },
  'flower-hat': { y: 200 },
  'new-shoot': { y: 80 },
  sprout: { y: 80 },
  beret: { y: 180, sx: 1.3, sy: 1.3 },
  'party-hat': { sx: 1.5 },
  'grad-cap': { sx: 1.7, sy: 1.3 },
  'star-topper': { y: 230, sx: 0.65, sy: 0.65 },
};
const GLASSES: Record<string, Partial<ItemPlace>> = {
  // Around the widest eyes.
  'protection-glasses': { y: 560, sx: 1.55, sy: 1.75 },
  // On the pair of lenses, not on the middle of the box.
  'prank-glasses': { y: 620, sx: 1.85, sy: 1.65, px: 311 },
  mustache: { y: 540, sx: 1.2, sy: 1.2 },
  'clown-nose': { y: 570, sx: 2.5 },
  'face-mask': { y: 520, sx: 2.5, sy: 1.5 },
  'eye-patch': { x: 375, sx: 1.8, sy: 1.8 },
};

/** The parts of the face that nobody sees below them, however wide its eyes and mouth are and wherever they move. */
export const HIDES: Readonly<Record<string, 'eyes' | 'one eye' | 'mouth'>> = {
  sunglasses: 'eyes',
  'eye-patch': 'one eye',
  'face-mask': 'mouth',
};

export const placeOfHat = (id: string): ItemPlace => ({ ...HEAD, ...HATS[id] });
export const placeOfGlasses = (id: string): ItemPlace => ({ ...FACE, ...GLASSES[id] });

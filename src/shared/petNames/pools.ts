/**
 * Nicknames to choose the pet's name from: for each language 30 of its own, no translations of one list. The service and
 * the other programs hold copies of this file, byte for byte; after a change run scripts/gen-petnames-php.mjs.
 */
export const PET_NAME_POOLS: Record<string, readonly string[]> = {
  // The first is the name of a pet that nobody has named.
  en: [
    'Tovrin',
    'Pip',
    'Mochi',
    'Biscuit',
    'Noodle',
    'Pebble',
    'Waffle',
    'Sprout',
    'Bean',
    'Button',
    'Marshmallow',
    'Dumpling',
    'Pickle',
    'Muffin',
    'Peanut',
    'Puddle',
    'Bubbles',
    'Acorn',
    'Clover',
    'Nugget',
    'Fig',
    'Crumpet',
    'Toast',
    'Snuggles',
    'Poppet',
    'Widget',
    'Doodle',
    'Pudding',
    'Tumble',
    'Moonbeam',
  ],
};

/** How a name in another script is read: of each such pool all names, in their order, with their Latin forms. */
export const PET_NAME_ROMAN: Record<string, Readonly<Record<string, string>>> = {};

/** The languages whose names only the service gives, since the program does not speak them. */
export const BOT_ONLY_PET_NAME_LOCALES: readonly string[] = [];

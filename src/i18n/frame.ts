/** The areas that the first frame of a window can show; their texts are loaded before all others. */
const AREAS = new Set([
  'activeDevice',
  'break',
  'common',
  'companion',
  'crash',
  'drawer',
  'enc',
  'focus',
  'journey',
  'panel',
  'startup',
  'streamer',
  'tab',
  'timeoff',
  'timer',
  'title',
  'today',
  'unit',
]);

/** Single texts of other areas: the pet's name and the button for soundscapes say what they do. */
const TEXTS = new Set(['customize.title', 'music.pickPlay', 'music.title']);

export const isInFrame = (key: string): boolean => AREAS.has(key.split('.', 1)[0] ?? '') || TEXTS.has(key);

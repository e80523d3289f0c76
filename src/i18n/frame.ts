/** The areas that the first frame of a window can show; their texts are loaded before all others. */
const AREAS = new Set([
  'activeDevice',
  'break',
  'common',
  'companion',
  'crash',
  'drawer',
  'enc',
  'filterBar',
  'focus',
  'journey',
  'panel',
  'room',
  'startup',
  'streamer',
  'tab',
  'tasks',
  'time',
  'timeoff',
  'timer',
  'title',
  'today',
  'tomorrow',
  'unit',
]);

/** Single texts of other areas: the button for soundscapes says what it does. */
const TEXTS = new Set(['music.pickPlay', 'music.title']);

export const isInFrame = (key: string): boolean => AREAS.has(key.split('.', 1)[0] ?? '') || TEXTS.has(key);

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
  'music',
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

export const isInFrame = (key: string): boolean => AREAS.has(key.split('.', 1)[0] ?? '');

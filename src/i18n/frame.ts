/** The areas that the first frame of a window can show; their texts are loaded before all others. */
const AREAS = new Set([
  'break',
  'common',
  'companion',
  'crash',
  'enc',
  'filterBar',
  'focus',
  'panel',
  'room',
  'startup',
  'tab',
  'tasks',
  'time',
  'timeoff',
  'timer',
  'today',
  'tomorrow',
  'unit',
]);

export const isInFrame = (key: string): boolean => AREAS.has(key.split('.', 1)[0] ?? '');

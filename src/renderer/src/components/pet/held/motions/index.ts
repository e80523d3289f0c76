import type { HeldObjectMotion } from '../motion';
import * as hanging from './hanging';
import * as nature from './nature';
import * as tipped from './tipped';
import * as tools from './tools';
import * as toys from './toys';
import * as turning from './turning';

/** How each thing moves in the pet's hand. Loaded when the pet first may play. */
const motions: Readonly<Record<string, HeldObjectMotion>> = {
  ...nature,
  ...tools,
  ...toys,
  ...tipped,
  ...hanging,
  ...turning,
};
export default motions;

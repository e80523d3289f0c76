import type { Growth } from '../growth';

/** Takes in what another device has sent. Seam: nothing is merged yet. */
export function mergeRemote(_growth: Growth, _remote: unknown): void {}

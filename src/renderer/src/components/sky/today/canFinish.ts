import { frozenOf } from '../../../../../shared/sky/day';
import { finishOfferOpen, rescueAvailability } from '../../../../../shared/sky/finish';
import type { SkyDay, SkyMoment } from '../../../../../shared/sky/sky';

/** Whether the shape of this day can be finished with starlight now. The core checks it again. */
export function canFinish(day: SkyDay | null, moments: readonly SkyMoment[], now: number, zone: string): boolean {
  const frozen = day && frozenOf(day);
  if (!frozen || !finishOfferOpen(now, zone)) return false;
  const { date, rescued } = day;
  return rescueAvailability(frozen.shape, moments, { seed: frozen.seed, rescued, date }).eligible;
}

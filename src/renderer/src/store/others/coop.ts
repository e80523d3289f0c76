import { answered, createReading } from '../reading';
import { readCoopState } from './coopState';

/** Where the user stands with shared skies: one answer for all pages. */
export const coop = createReading(async () => readCoopState(answered(await window.api.coop.state())));

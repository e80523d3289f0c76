import { answered, createReading } from '../../../store/reading';
import { readCoopState } from './state';

/** Where the user stands with shared skies: one answer for all pages. */
export const coop = createReading(async () => readCoopState(answered(await window.api.coop.state())));

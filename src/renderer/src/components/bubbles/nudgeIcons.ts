/*
 * Gives each kind of reminder its icon; the Record type requires one for every kind.
 */
import type { NudgeKind } from '../../../../shared/progression/nudges';
import type { IconName } from '../kit/icons';

export const NUDGE_ICON: Readonly<Record<NudgeKind, IconName>> = {
  water: 'hydrate',
  posture: 'track_body',
  eyeRest: 'eye',
  breathing: 'breathe',
  standUp: 'standup',
};

import { ASPECTS, type Aspect } from '../../shared/progression/document';
import { isNumber, record } from '../../shared/read';
import { XP_ACTIVITY_PER_MIN, XP_SOCIAL_PER_MIN } from './activity';
import { bondXpCumulative } from './bond';
import { cleanDocument, type ProgressionDocument } from './document';
import { XP_DAILY_DISCIPLINE } from './focus';
import { XP_NUDGE } from './nudges';

/** Reads a document. One from before there was experience gets what its counters would have earned. */
export function readDocument(value: unknown): ProgressionDocument {
  const document = cleanDocument(value);
  if (document.levelingSeeded) return document;
  const stored = record(value);
  const days = Object.values(document.days);
  const earned: Record<Aspect, number> = {
    mind: document.totalFocusSeconds / 60,
    body: document.nudgesHonored * XP_NUDGE + document.activityMinutes * XP_ACTIVITY_PER_MIN,
    discipline: days.filter(({ sessions }) => sessions > 0).length * XP_DAILY_DISCIPLINE,
    bond: bondXpCumulative(days.length),
    social: document.socialMinutes * XP_SOCIAL_PER_MIN,
  };
  const known = record(stored.aspects);
  for (const aspect of ASPECTS) if (isNumber(known[aspect])) earned[aspect] = document.aspects[aspect];
  const sum = Object.values(earned).reduce((total, xp) => total + xp, 0);
  return {
    ...document,
    aspects: earned,
    overallXp: isNumber(stored.overallXp) ? document.overallXp : sum,
    levelingSeeded: true,
  };
}

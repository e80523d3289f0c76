import { ASPECTS, type Aspect, type Aspects } from '../../shared/progression/document';
import { clamp } from '../../shared/read';
import { type Pair, reduce, reduced } from './counters';
import type { Growth } from './growth';
import { growthLevels, rankFromXp } from './levels';

const W_MIN = 0.5;
const W_MAX = 2;
const W_SMOOTH = 5;

/** The weight of an aspect's experience overall: more where the user has come less far than elsewhere. */
export function weightFor(aspect: Aspect, aspects: Aspects): number {
  const mean = ASPECTS.reduce((sum, each) => sum + rankFromXp(aspects[each]), 0) / ASPECTS.length;
  return clamp(Math.sqrt((mean + W_SMOOTH) / (rankFromXp(aspects[aspect]) + W_SMOOTH)), W_MIN, W_MAX);
}

/** With a source, the experience can be taken back by its id. */
export function grantXp(growth: Growth, aspect: Aspect, xp: number, sourceId?: string): void {
  if (!(xp > 0)) return;
  const { document } = growth;
  const before = growthLevels(document);
  const overall = xp * weightFor(aspect, document.aspects);
  document.aspects = { ...document.aspects, [aspect]: document.aspects[aspect] + xp };
  document.overallXp += overall;
  if (sourceId) document.ledger = [...document.ledger, { id: sourceId, aspect, xp, overall }];
  growth.tell({ type: 'grant', before, after: growthLevels(document) });
}

/** Takes back all that a source has brought, whatever part of it is undone. */
export function revokeXp({ document }: Growth, sourceId: string): void {
  const revoked = document.ledger.filter(({ id }) => id === sourceId);
  if (revoked.length === 0) return;
  for (const { aspect, xp, overall } of revoked) {
    const held: Pair = { net: document.aspects[aspect], removed: document.aspectsRemoved[aspect] };
    const { net, removed } = reduced(held, xp);
    document.aspects = { ...document.aspects, [aspect]: net };
    document.aspectsRemoved = { ...document.aspectsRemoved, [aspect]: removed };
    reduce(document, 'overallXp', overall);
  }
  document.ledger = document.ledger.filter(({ id }) => id !== sourceId);
}

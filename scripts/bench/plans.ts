/*
 * Times validatePlan on a made-up plan whose recurring tasks share 20 projects, 50 titles and 100
 * tags. A first check, not timed, runs against an almost empty state, and the plan it gives is the
 * state for the timed ones.
 */
import { catalog } from '../../src/i18n/en/index';
import { translator } from '../../src/i18n/translate';
import { validatePlan } from '../../src/shared/plan/check';
import { many, median } from './documents';

const t = translator('en', catalog);

/** Milliseconds for the check of a plan with so many recurring tasks, whose titles repeat; the median. */
export function checkPlan(rows: number): number {
  const repeat = { every: 'week', weekdays: ['mon', 'thu'], at: ['07:00'] };
  const document = {
    tovrin: { plan: 1 },
    projects: many(20, (n) => ({ name: `Project ${n}` })),
    recurring: many(rows, (n) => ({
      title: `Task ${n % 50}`,
      project: `Project ${n % 20}`,
      tags: [`tag ${n % 100}`],
      repeat,
      steps: many(4, (step) => ({ title: `Step ${step}`, minutes: 20 })),
    })),
  };
  const live = { projects: [{ id: 'default', name: 'Default' }], tags: [], templates: [] };
  const first = validatePlan(document, live, '2026-03-01', { t });
  // A refusal ends the measurement here, as the timed checks need the plan of the first.
  if (!first.ok) throw new Error('The plan was refused');
  return median(20, () => void validatePlan(document, first.plan, '2026-03-01', { t }));
}

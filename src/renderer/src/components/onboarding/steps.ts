/** The steps of the welcome, in this order. */
export const ALL_STEPS = ['welcome', 'color', 'intro', 'nudges', 'topics', 'token', 'task'] as const;
/** A user who plans with a chatbot goes on here. */
const PLAN_PAGES = ['planCopy', 'planBack'] as const;
export type WelcomeStep = (typeof ALL_STEPS | typeof PLAN_PAGES)[number];

export const withPlanPages = (base: readonly WelcomeStep[], open: boolean): readonly WelcomeStep[] =>
  open ? [...base, ...PLAN_PAGES] : [...base];

/** One step back. From the first page of the plan that closes both. */
export const planBackTarget = (open: boolean, step: WelcomeStep, idx: number) => ({
  open: step !== 'planCopy' && open,
  idx: Math.max(0, idx - 1),
});

export const canImportPlan = (text: string, busy: boolean): boolean => !busy && text.trim() !== '';

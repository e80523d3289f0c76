/*
 * Gives the page's coach two steps, each pointing at an element by its data-histtour attribute,
 * under one flag.
 */
import { PageCoach } from '../kit/PageCoach';

const STEPS = [
  { selector: '[data-histtour="title"]', title: 'historyCoach.s1.title', body: 'historyCoach.s1.body' },
  { selector: '[data-histtour="filters"]', title: 'historyCoach.s2.title', body: 'historyCoach.s2.body' },
] as const;

export const HistoryCoach = () => <PageCoach flag="historyTourSeen" steps={STEPS} />;

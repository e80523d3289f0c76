/*
 * Shows a two-step tour of the recurring tasks page; the selectors must match the `data-tmpltour`
 * attributes in `TemplatesView`.
 */
import { PageCoach } from '../kit/PageCoach';

const STEPS = [
  { selector: '[data-tmpltour="title"]', title: 'templatesCoach.s1.title', body: 'templatesCoach.s1.body' },
  { selector: '[data-tmpltour="filters"]', title: 'templatesCoach.s2.title', body: 'templatesCoach.s2.body' },
] as const;

export const TemplatesCoach = () => <PageCoach flag="templatesTourSeen" steps={STEPS} />;

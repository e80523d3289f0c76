/*
 * Guides the user through the growth page, one step for each marked element.
 */
import { PageCoach } from '../kit/PageCoach';

const MARKS = { title: 's1', journey: 'journey', stats: 's2', energy: 's3', spider: 's4' } as const;

/**
 * Steps follow the order of the keys in `MARKS`. `energy` finds `data-growthtour="energy"` and
 * takes its texts from `growthCoach.s3`.
 */
const STEPS = (Object.keys(MARKS) as (keyof typeof MARKS)[]).map(
  (mark) =>
    ({
      selector: `[data-growthtour="${mark}"]`,
      title: `growthCoach.${MARKS[mark]}.title`,
      body: `growthCoach.${MARKS[mark]}.body`,
    }) as const,
);

export const GrowthCoach = () => <PageCoach flag="growthTourSeen" steps={STEPS} />;

/*
 * Shows how somebody else's progress looks on a profile: the row of stage icons, a level card, a
 * spider chart and the journey that opens over them. One fixed set of numbers feeds both the card
 * and the journey, so the two agree. Two local flags decide whether the journey is mounted and
 * whether a second set of values lies over the chart.
 */
import { useState } from 'react';
import { ASPECTS } from '../../../../../shared/progression/document';
import { useT } from '../../../useT';
import { LevelCard } from '../../growth/LevelCard';
import { Spider } from '../../growth/Spider';
import { ProfileJourney } from '../../journey/ProfileJourney';
import { StageIcon } from '../../journey/StageIcon';
import { Button } from '../Button';
import { Part, say } from './parts';

/**
 * Counts from 1 to 11, because the index starts at 0 and one is added.
 */
const TIERS = Array.from({ length: 11 }, (_, index) => index + 1);
const THEIRS = { level: 27, title: 3, rank: 7, into: 640, span: 1000 };
/**
 * The overlay of the chart wants objects rather than bare numbers, so 4 becomes { value: 4 }.
 * There are five, as many as the values that are written out for the axes.
 */
const MINE = [4, 7, 3, 6, 5].map((value) => ({ value }));

export function Growth() {
  const t = useT();
  const [open, setOpen] = useState(false);
  // Starts as true, so the overlay is there at once; when false, undefined is passed in its place.
  const [compared, compare] = useState(true);
  // Axes take their values by position, and an aspect beyond the fifth would get 0. The journey is
  // mounted only while open is true, inside the box that clips it, and both of its ways out end in
  // the same setOpen(false).
  return (
    <Part
      title="Growth"
      about="The level, the strengths and the journey of somebody else, as a profile shows them. Worlds that the user has not reached are only hinted at."
    >
      <div className="stack">
        <div className="line">
          {TIERS.map((tier) => (
            <StageIcon key={tier} stage={tier} size={30} />
          ))}
        </div>
        <div className="relative h-[560px] overflow-hidden rounded-xl bg-surface p-5">
          <LevelCard {...THEIRS} onOpenJourney={() => setOpen(true)} />
          <Spider
            axes={ASPECTS.map((key, index) => ({ label: t(`track.${key}`), value: [9, 5, 7, 8, 4][index] ?? 0 }))}
            label={t('growth.attributes')}
            overlay={compared ? MINE : undefined}
            valueLabel={(n) => t('panel.lv', { n })}
          />
          <Button size="sm" aria-pressed={compared} onClick={() => compare(!compared)}>
            {say('Compare')}
          </Button>
          {open && (
            <ProfileJourney
              name="Lea Brandt"
              {...THEIRS}
              onBack={() => setOpen(false)}
              onCloseDialog={() => setOpen(false)}
            />
          )}
        </div>
      </div>
    </Part>
  );
}

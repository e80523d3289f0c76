/*
 * Draws one category as a heading that folds what is below it. It keeps no fold state: a click
 * calls `onToggle`, and the owner answers with a new `open`, which drives both `aria-expanded` and
 * `Collapse`. The colours of `mark` are set on the section, so its children inherit them.
 */
import { type ReactNode, useId } from 'react';
import { Collapse } from '../kit/Collapse';
import { Icon } from '../kit/Icon';
import { badgeHue } from './AchievementIcon';
import type { Mark } from './categories';

interface HallSectionProps {
  mark: Mark;
  label: string;
  /** How its badges are earned. Stays when the section is folded. */
  how: string;
  /** How many are. */
  count?: string;
  open: boolean;
  onToggle: () => void;
  children: ReactNode;
}

/** The badges of one category. */
export function HallSection({ mark, label, how, count, open, onToggle, children }: HallSectionProps) {
  // Ties the button to the sentence in `how`; `useId` keeps it distinct for each section on the
  // page.
  const id = useId();
  return (
    <section className="badge-hue" style={badgeHue(mark)}>
      <h2>
        <button type="button" className="hall-head" aria-expanded={open} aria-describedby={id} onClick={onToggle}>
          <Icon name={mark.icon} size={17} className="badge-ink" />
          <span>{label}</span>
          {count && <small className="hall-count">{count}</small>}
          <Icon name="chevron_down" size={16} className="hall-fold" />
        </button>
      </h2>
      <p id={id} className="hall-how">
        {how}
      </p>
      <Collapse open={open}>{children}</Collapse>
    </section>
  );
}

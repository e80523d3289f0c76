/*
 * Shows each interest category as a toggle button; the pressed look comes from the owner's list
 * and a press only sends the id back, so a button changes when a new list comes in.
 */
import { INTEREST_CATEGORIES } from '../../../../shared/ai/topics';
import { useT } from '../../useT';
import { Press } from '../kit/Press';
import { Heading } from './Heading';

interface TopicsStepProps {
  /**
   * The ids of the chosen categories, not their labels.
   */
  topics: readonly string[];
  onToggle: (id: string) => void;
}

/** Asks for the user's interests. */
export function TopicsStep({ topics, onToggle }: TopicsStepProps) {
  const t = useT();
  return (
    <>
      <Heading>{t('onboard.topicsTitle')}</Heading>
      <p className="ask is-long">{t('onboard.topicsBody')}</p>
      <div className="beans is-many">
        {INTEREST_CATEGORIES.map(({ id, emoji }) => (
          <Press key={id} className="bean" aria-pressed={topics.includes(id)} onClick={() => onToggle(id)}>
            <i aria-hidden>{emoji}</i> {t(`ai.interest.${id}`)}
          </Press>
        ))}
      </div>
    </>
  );
}

/*
 * Lists the store's reminders, each with a checkbox. The boxes hold no state of their own: a
 * change goes to setNudgeEnabled, and a box follows the enabled value in the store.
 */
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { NUDGE_ICON } from '../bubbles/nudgeIcons';
import { Icon } from '../kit/Icon';
import { Heading } from './Heading';

/** The reminders that the pet may give. */
export function NudgesStep() {
  const t = useT();
  const nudges = useTovrin((state) => state.nudges);
  // Taken without a subscription, since it is only called; the selector above is what renders this
  // step again.
  const { setNudgeEnabled } = useTovrin.getState();
  return (
    <>
      <Heading>{t('onboard.nudgesTitle')}</Heading>
      <p className="ask is-long">{t('onboard.nudgesBody')}</p>
      <div className="reminders">
        {nudges.map(({ kind, enabled }) => (
          <label key={kind}>
            <Icon name={NUDGE_ICON[kind]} size={18} />
            <span>{t(`nudge.name.${kind}`)}</span>
            <input
              type="checkbox"
              className="check"
              checked={enabled}
              onChange={({ target }) => setNudgeEnabled(kind, target.checked)}
            />
          </label>
        ))}
      </div>
      <p className="side-note">{t('onboard.nudgesPrivate')}</p>
    </>
  );
}

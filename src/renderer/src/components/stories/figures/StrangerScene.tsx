/*
 * A still picture in three parts: a bar of icons with a mark on it, a box with the question, and
 * two pets that look at each other. The icons stand at fixed percentages of the bar's width. Bar
 * and box are only pictures of controls, so both are hidden from screen readers, and nothing in
 * them can be pressed.
 */
import { useT } from '../../../useT';
import { Icon } from '../../kit/Icon';
import { Blob } from '../../pet/Blob';
import { OtherPet } from './OtherPet';

/** By their middles, as shares of the bar. */
const BUTTONS = [
  ['stranger', 72.1],
  ['fullscreen_exit', 79],
  ['pop_out', 85.5],
  ['close', 95.5],
] as const;

/** Where the button is, what it asks, and who sits there then. */
export function StrangerScene() {
  const t = useT();
  return (
    <div className="figure-strangers">
      <div className="figure-bar" aria-hidden="true">
        {BUTTONS.map(([name, left]) => (
          <Icon key={name} name={name} style={{ left: `${left}%` }} />
        ))}
        <i className="figure-here" />
      </div>
      <div className="figure-ask" aria-hidden="true">
        <b>{t('stranger.lobby.start')}</b>
        {t('stranger.length.title')}
        <span>{t('stranger.length.confirm')}</span>
      </div>
      <div>
        <Blob mood="focused" expression="focus" gaze="right" size={58} />
        <OtherPet color="amber" mood="focused" expression="focus" gaze="left" size={58} />
      </div>
    </div>
  );
}

/*
 * Lets the user turn on the minimalist mode and tick what it should still show. The store holds
 * the mode as one boolean and the ticks as a map with a boolean for each item; row draws the
 * checkbox of one item and writes its key. The social items also have a checkbox above them whose
 * state is derived from theirs. TinyPanel reads the same two store values, so the preview follows
 * each tick.
 */
import { useTovrin } from '../../store/index';
import type { MinimalistItem } from '../../store/preferences';
import { useT } from '../../useT';
import { SettingCheck } from '../kit/SettingRow';
import { SettingsGroup } from '../kit/SettingsGroup';
import { CardSky } from '../pet/CardSky';

/**
 * The literal types kept by "as const" let row accept these as items and build the keys of their
 * texts. The order here is the order on screen.
 */
const CHROME_ROWS = ['petName', 'statsPill', 'tabs', 'logBreak', 'notifDot'] as const;
const INTERRUPT_ROWS = ['growth', 'sky', 'glories', 'dailyReview', 'updates', 'surveys'] as const;
/**
 * The count, the checkbox above and the rows beneath it all use this list, so an item added here
 * joins all three.
 */
const MINIMALIST_SOCIAL_ITEMS = ['cheers', 'cofocus', 'friendRequests', 'groups', 'otherSocial'] as const;

/** The quieter program, and what of it the user wants to keep. */
export function MinimalistSettings() {
  const t = useT();
  const minimalist = useTovrin((state) => state.minimalist);
  const show = useTovrin((state) => state.minimalistShow);
  const { setMinimalist, setMinimalistShow } = useTovrin.getState();
  // Each item needs two texts, one under its own name and one with Desc after it. The patch holds
  // a single key, so the store action has to keep the other items as they are.
  const row = (item: MinimalistItem) => (
    <SettingCheck
      key={item}
      title={t(`minimal.item.${item}`)}
      hint={t(`minimal.item.${item}Desc`)}
      checked={show[item]}
      onChange={(shown) => setMinimalistShow({ [item]: shown })}
    />
  );
  // With 2 of the 5 ticked, people is 2 and everybody is false, so the upper checkbox is mixed. A
  // click then writes true for all 5; the next click finds everybody true and writes false for all
  // 5. The upper state itself is never stored.
  const people = MINIMALIST_SOCIAL_ITEMS.filter((item) => show[item]).length;
  const everybody = people === MINIMALIST_SOCIAL_ITEMS.length;
  // No row is disabled while the mode is off, so the choice can be made before turning it on.
  return (
    <>
      <SettingsGroup picture={<TinyPanel />} title={t('minimal.title')} subtitle={t('minimal.intro')}>
        <SettingCheck
          title={t('minimal.enable')}
          hint={t('minimal.enableDesc')}
          checked={minimalist}
          onChange={setMinimalist}
        />
      </SettingsGroup>
      <SettingsGroup title={t('minimal.group.screen')} subtitle={t('minimal.group.screenDesc')}>
        {CHROME_ROWS.map(row)}
      </SettingsGroup>
      <SettingsGroup title={t('minimal.group.motion')} subtitle={t('minimal.group.motionDesc')}>
        {row('bgMotion')}
        <p className="card-note">{t('minimal.freezeNote')}</p>
      </SettingsGroup>
      <SettingsGroup title={t('minimal.group.interrupt')} subtitle={t('minimal.group.interruptDesc')}>
        {INTERRUPT_ROWS.map(row)}
        <p className="card-note">{t('minimal.queuedNote')}</p>
      </SettingsGroup>
      <SettingsGroup title={t('minimal.group.social')} subtitle={t('minimal.group.socialDesc')}>
        <SettingCheck
          title={t('minimal.item.social')}
          hint={t('minimal.item.socialDesc')}
          checked={everybody}
          mixed={people > 0 && !everybody}
          onChange={() =>
            setMinimalistShow(Object.fromEntries(MINIMALIST_SOCIAL_ITEMS.map((one) => [one, !everybody])))
          }
        />
        <hr />
        <div className="rows-under">{MINIMALIST_SOCIAL_ITEMS.map(row)}</div>
        <p className="card-note">{t('minimal.cofocusNote')}</p>
      </SettingsGroup>
    </>
  );
}

/** A small window that shows what stays, as it is ticked. While the mode is off, all of it is there. */
function TinyPanel() {
  const minimalist = useTovrin((state) => state.minimalist);
  const show = useTovrin((state) => state.minimalistShow);
  // A piece is marked as gone only when the mode is on and its item is unticked. The element stays
  // in place and just its class changes.
  const bit = (item: MinimalistItem) => (
    <i key={item} className={`tiny-${item} ${minimalist && !show[item] ? 'is-gone' : ''}`} />
  );
  // The background goes in as the card's sky, the other pieces as its children. The menu has no
  // item of its own, so it never goes.
  return (
    <CardSky className="tiny" sky={bit('bgMotion')}>
      <i className="tiny-menu" />
      {(['notifDot', 'petName', 'statsPill', 'tabs', 'logBreak'] as const).map(bit)}
    </CardSky>
  );
}

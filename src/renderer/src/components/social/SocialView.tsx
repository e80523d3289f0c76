/*
 * Draws the social page: a header for everybody, then the tabs for a signed-in user or the landing
 * for a guest. `at` holds which tab is open, which group to scroll to, and for which user and
 * which request that was chosen. Header buttons, the tab bar and a new target from outside all
 * change it. The tab's component comes from `socialTabs` and answers through `onAdded` and
 * `showTab`; being keyed by user, the whole tab area is built anew for another account.
 */
import { Suspense, startTransition, useContext, useLayoutEffect, useRef, useState } from 'react';
import { useTovrin } from '../../store/index';
import { type GroupTarget, SOCIAL_TABS, type SocialTab, type TargetOf } from '../../store/places';
import { useOffline, useUserKey } from '../../store/reading';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { FullPage, PageAnimContext } from '../kit/ModalShell';
import { Segment } from '../kit/Segment';
import { TabSwitch } from '../kit/TabSwitch';
import { useModalGuard } from '../kit/useModalGuard';
import { SOCIAL_NEWS } from '../panel/menuEntries';
import { type PageProps, useWays } from '../panel/ways';
import { StrangerStartButton } from '../strangers/StrangerStartButton';
import { SocialLanding } from './SocialLanding';

type Target = TargetOf<'social'>;

/**
 * An object can only mean a group, and so opens the groups tab; a string names its tab, and no
 * target at all means friends.
 */
const placeOf = (target: Target = 'friends'): { tab: SocialTab; group?: GroupTarget } =>
  typeof target === 'object' ? { tab: 'groups', group: target } : { tab: target };

/** The page of other people: friends, groups, and what there is to tell. Each tab stands in `panel/screens.ts`. */
export function SocialView({ onClose, scrollTo }: PageProps<Target>) {
  useModalGuard();
  const t = useT();
  const signedIn = useTovrin((state) => state.account?.signedIn === true);
  const offline = useOffline();
  const user = useUserKey();
  const { wayTo, socialTabs } = useWays();
  const toSettings = wayTo('settings');
  const toAccount = () => toSettings({ tab: 'account' });
  const { asked } = useContext(PageAnimContext);
  // `user` is remembered so that a group chosen under one account is not handed to the tab after a
  // switch to another.
  const [at, setAt] = useState({ asked, user, ...placeOf(scrollTo) });
  // A changed `asked` means that the page was called up again while open. Setting state during
  // render makes React start over with the new place before it draws the old one; the comparison
  // ends the loop, as `asked` is then equal.
  if (at.asked !== asked) setAt({ asked, user, ...placeOf(scrollTo) });
  const [adding, setAdding] = useState<SocialTab>();
  // Counts presses on the tab that is already open. The tab gets the number as a prop and can tell
  // a new press by its change.
  const [resets, setResets] = useState(0);

  const { tab } = at;
  const Tab = socialTabs[tab];
  // The tab on show stays until the other one is loaded.
  const showTab = (next: SocialTab) => startTransition(() => setAt({ asked, user, tab: next }));
  // A notice far down leads to a group: that is read from its top.
  const panel = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another tab is another page.
  useLayoutEffect(() => {
    // The scroller lies outside this component's own markup, hence the search upwards. For a guest
    // there is no panel, and nothing happens.
    panel.current?.closest('.page-scroller')?.scrollTo(0, 0);
  }, [tab]);
  // Makes the handler for a header button. A guest is led to the account settings instead, since
  // the tabs exist only for signed-in users.
  const add = (to: SocialTab) => () => {
    if (!signedIn) return toAccount();
    showTab(to);
    // This applies at once, while the tab changes in a transition. Because `adding` names its tab,
    // the old one does not react meanwhile: from friends to groups, `adding === tab` stays false
    // until groups is shown.
    setAdding(to);
  };
  return (
    <FullPage onBack={onClose}>
      <header className="page-head">
        <h1>{t('social.title')}</h1>
        <IconButton icon="add_friend" label={t('friends.addTitle')} onClick={add('friends')} />
        <IconButton
          icon="groups"
          label={t('groups.createOrJoin')}
          onClick={add('groups')}
          data-tour="social-add-group"
        />
        <StrangerStartButton className="round" />
      </header>
      {offline && (
        <p className="social-offline" role="status">
          <Icon name="unlink" size={18} />
          {t('social.offline.banner')}
        </p>
      )}
      {signedIn && (
        <Tabs
          tab={tab}
          onTab={(next) => {
            if (next === tab) setResets(resets + 1);
            // Runs for the open tab as well, where it drops the group that the page was opened
            // with.
            showTab(next);
          }}
        />
      )}
      {signedIn && (
        <div ref={panel} role="tabpanel" aria-label={t(`social.tab.${tab}`)}>
          <TabSwitch key={user} activeKey={tab} order={SOCIAL_TABS}>
            <Suspense>
              <Tab
                adding={adding === tab}
                onAdded={() => setAdding(undefined)}
                scrollTo={at.user === user ? at.group : undefined}
                {...{ resets, showTab, onClose }}
              />
            </Suspense>
          </TabSwitch>
        </div>
      )}
      {!signedIn && <SocialLanding onSignUp={() => toSettings({ tab: 'account', at: 'signup' })} onLogIn={toAccount} />}
    </FullPage>
  );
}

interface TabsProps {
  tab: SocialTab;
  onTab: (tab: SocialTab) => void;
}

/**
 * Subscribes to the news counts here and not in the page, so that a new count redraws only the tab
 * bar.
 */
function Tabs({ tab, onTab }: TabsProps) {
  const t = useT();
  // Friends have no count of their own. The two hooks inside the literal run on every render in
  // the same order, as hooks must.
  const news = {
    friends: 0,
    groups: useTovrin((state) => SOCIAL_NEWS.groups(state)),
    notifications: useTovrin((state) => SOCIAL_NEWS.notifications(state)),
  };
  return (
    <div className="social-tabs">
      <Segment
        label={t('social.title')}
        value={tab}
        options={SOCIAL_TABS.map((value) => ({
          value,
          label: t(`social.tab.${value}`),
          count: news[value],
          'data-tour': `social-${value}`,
        }))}
        onChange={onTab}
      />
    </div>
  );
}

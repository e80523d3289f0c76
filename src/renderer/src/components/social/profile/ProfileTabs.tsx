/*
 * Shows somebody's profile as a row of tabs with the chosen one below it. The chosen tab is the
 * only state here and drives both the row and the body; the profile, the error and the retry come
 * from the parent. Until there is a profile the body holds a placeholder or an error notice. A tab
 * whose part is kept private can still be chosen, but has a lock in the row and a note for a body.
 */
import { useState } from 'react';
import type { Id } from '../../../../../shared/read';
import { useT } from '../../../useT';
import { ApiErrorNotice } from '../../kit/ApiErrorNotice';
import { Segment } from '../../kit/Segment';
import { Skeleton } from '../../kit/Skeleton';
import { TabSwitch } from '../../kit/TabSwitch';
import { useLong } from '../../kit/useLong';
import { ProfileSkyTab } from '../../sky/shared/ProfileSkyTab';
import { ChartsTab } from './ChartsTab';
import { GeneralTab } from './GeneralTab';
import { GloryTab } from './GloryTab';
import { GrowthTab } from './GrowthTab';
import type { ProfilePart, UserProfile } from './profile';

/** The part of the profile that each tab needs. */
const TABS = {
  general: 'general',
  sky: 'general',
  growth: 'growth',
  charts: 'charts',
  glory: 'achievements',
} as const satisfies Record<string, ProfilePart>;
type Tab = keyof typeof TABS;
/**
 * Keys come in the order in which `TABS` lists them, so moving an entry there moves the tab in the
 * row and in `TabSwitch`.
 */
const ORDER = Object.keys(TABS) as Tab[];

interface ProfileTabsProps {
  userId: Id;
  profile: UserProfile | undefined;
  /** Why there is none. */
  error: unknown;
  onRetry: () => void;
  close: () => void;
}

export function ProfileTabs({ userId, profile, error, onRetry, close }: ProfileTabsProps) {
  const t = useT();
  const [tab, setTab] = useState<Tab>('general');
  // Two tabs can hang on one part: without `general`, both General and Sky are locked. With no
  // profile, an error locks the whole row, while plain loading locks nothing.
  const isLocked = (tab: Tab) => (profile ? !profile.can[TABS[tab]] : error !== undefined);
  const content = () => {
    // Has to come first, as the tabs below take a profile that is there.
    if (!profile) return error === undefined ? <Coming /> : <ApiErrorNotice error={error} onRetry={onRetry} />;
    if (isLocked(tab)) return <p className="profile-note">{t('profile.tabLocked')}</p>;
    switch (tab) {
      case 'general':
        return <GeneralTab profile={profile} close={close} />;
      case 'sky':
        return <ProfileSkyTab userId={userId} name={profile.name} />;
      case 'growth':
        return <GrowthTab profile={profile} />;
      case 'charts':
        return <ChartsTab profile={profile} />;
      case 'glory':
        return <GloryTab profile={profile} />;
    }
  };
  return (
    <>
      <div className="profile-tabs">
        <Segment
          value={tab}
          options={ORDER.map((value) => ({
            value,
            label: t(`profile.tab.${value}`),
            icon: isLocked(value) ? 'lock' : undefined,
          }))}
          onChange={setTab}
        />
      </div>
      <TabSwitch activeKey={tab} order={ORDER} className="profile-body">
        {content()}
      </TabSwitch>
    </>
  );
}

/** In the shape of the first tab. */
function Coming() {
  const t = useT();
  const long = useLong();
  return (
    <div role="status" aria-busy aria-label={t('common.loading')}>
      {long && (
        <>
          <Skeleton className="h-18 w-full" rounded={14} />
          <Skeleton className="mt-6 h-4 w-28" rounded={5} />
          <Skeleton className="mt-3 h-28 w-full" rounded={14} />
        </>
      )}
    </div>
  );
}

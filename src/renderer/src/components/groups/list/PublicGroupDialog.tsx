/*
 * Shows a public group's members, charts or achievements in a dialog and lets a non-member join
 * from there. Name, counts and membership come from the card that the list passed in, while the
 * people are read separately by id. Joining hands the service's raw answer to the caller, which
 * closes the dialog and enters the group. Refreshing drops cached data first and then reads both
 * the current view and the members again.
 */
import { Suspense, useState } from 'react';
import { othersPetLook } from '../../../../../shared/pet/look';
import { fmtDur } from '../../../durations';
import type { Group } from '../../../store/others/group';
import { detailOf, type GroupMember } from '../../../store/others/groupDetail';
import { useFresh } from '../../../store/reading';
import { useT } from '../../../useT';
import { ApiErrorNotice } from '../../kit/ApiErrorNotice';
import { Button } from '../../kit/Button';
import { CloseButton } from '../../kit/CloseButton';
import { IconButton } from '../../kit/IconButton';
import { OriginDialog } from '../../kit/OriginDialog';
import { Private } from '../../kit/Private';
import { Remark } from '../../kit/Remark';
import { Segment } from '../../kit/Segment';
import { SkeletonRows } from '../../kit/Skeleton';
import { PetAvatar } from '../../pet/PetAvatar';
import { PUBLIC_VIEWS } from '../detail/table';
import { GroupTile } from '../marks';
import { useRun } from '../useRun';

/**
 * The order of the tabs on screen. Each name is also part of a translation key, and those other
 * than members must have an entry in PUBLIC_VIEWS.
 */
const TABS = ['members', 'charts', 'achievements'] as const;

/**
 * The caller decides how long the dialog is mounted. After a join the dialog doesn't close itself;
 * onJoined has to see to that.
 */
interface PublicGroupDialogProps {
  /** As the list shows it. */
  card: Group;
  onClose: () => void;
  /** The user is in the group that the service has answered with. */
  onJoined: (answer: unknown) => void;
}

/** Looks into a public group before joining it. */
export function PublicGroupDialog({ card, onClose, onJoined }: PublicGroupDialogProps) {
  const t = useT();
  const { id, mode, members, cap, isMember } = card;
  // The members' reading is used for the first tab only, but it is started whichever tab is open,
  // so coming back to the members needs no new start.
  const reading = detailOf(id);
  useFresh(reading, undefined, 0);
  const { value, failed, error } = reading.use();
  const [tab, setTab] = useState<(typeof TABS)[number]>('members');
  /** Charts and badges are read again with another one. */
  const [nth, setNth] = useState(0);
  // A run of the dialog's own, apart from the one that the lists use, so a refused join is told in
  // this footer, beside its button. If joinPublic rejects, onJoined isn't reached and the dialog
  // stays open.
  const { run, busy, offline, said } = useRun();
  // Undefined for members, which sends the body on to the list, the error or the placeholder rows.
  // The other tabs take precedence over these, so charts can show even when the members couldn't
  // be read.
  const View = tab === 'members' ? undefined : PUBLIC_VIEWS[tab];
  // Also true above the cap: 10 of 10 and 11 of 10 are full, 9 of 10 is not. The numbers are the
  // card's, so a refresh in here leaves them as they were.
  const isFull = members >= cap;

  const refresh = async () => {
    // Must come before the two reads below, which could otherwise be answered with the old
    // entries. A failure here is swallowed so that the reads still happen.
    await window.api.social.invalidate([`group:${id}`, `charts:${id}`]).catch(() => undefined);
    // The number is the key of the chart or badge view. Going from 0 to 1 makes React mount a new
    // one, which starts its reading over.
    setNth((nth) => nth + 1);
    await reading.refresh();
  };
  return (
    <OriginDialog onClose={onClose} z={80} ariaLabel={card.name} className="group-dialog is-tall">
      {(close) => (
        <>
          <header className="group-peek">
            <GroupTile {...card} lit={!offline && card.focusing > 0} />
            <div>
              <h2 className="cut">{card.name}</h2>
              <p className="text-success">
                {t('groups.visibility.public')} · {t('groups.membersCap', { n: members, cap })}
              </p>
            </div>
            <IconButton icon="refresh" label={t('friends.refresh')} disabled={offline} onClick={refresh} />
            <CloseButton onClick={close} />
          </header>
          <div className="group-dialog-tabs">
            <Segment
              quiet
              label={card.name}
              value={tab}
              options={TABS.map((value) => ({ value, label: t(`groups.tab.${value}`) }))}
              onChange={setTab}
            />
          </div>
          <div key={tab} className="group-dialog-body">
            {View ? (
              <Suspense>
                <View key={nth} id={id} mode={mode} />
              </Suspense>
            ) : value ? (
              <ul className="group-people">
                {value.members.map((member) => (
                  <Person key={member.id} member={member} hideLive={offline} />
                ))}
              </ul>
            ) : failed ? (
              <ApiErrorNotice error={error} onRetry={refresh} />
            ) : (
              <SkeletonRows height={44} />
            )}
          </div>
          {!isMember && (
            <footer>
              {said() && <Remark tone="wrong">{said()}</Remark>}
              <Button
                look="main"
                busy={busy}
                disabled={offline || isFull}
                onClick={() => run(async () => onJoined(await window.api.groups.joinPublic(id)))}
              >
                {t(isFull ? 'groups.discover.full' : 'groups.join')}
              </Button>
            </footer>
          )}
        </>
      )}
    </OriginDialog>
  );
}

/**
 * One row of the members' tab. With hideLive the presence line goes entirely rather than claiming
 * that somebody is offline; the weekly time stays, as it doesn't depend on who is there now.
 */
function Person({ member, hideLive }: { member: GroupMember; hideLive: boolean }) {
  const t = useT();
  const { name, pet, isOwner, online, inFocus, weekly } = member;
  return (
    <li>
      <span aria-hidden>
        <PetAvatar pet={othersPetLook(pet)} name={name} size={30} />
      </span>
      <div>
        <p className="member-name">
          <Private value={name} className="cut" />
          {isOwner && <span className="chip is-accent">{t('groups.owner')}</span>}
        </p>
        {!hideLive && (
          <p className="group-count">
            <span className={online ? 'is-online' : 'is-offline'}>
              {t(online ? 'groups.online' : 'groups.offline')}
            </span>
            {inFocus && ` · ${t('groups.focusingLabel')}`}
          </p>
        )}
      </div>
      <b>{fmtDur(t, weekly)}</b>
    </li>
  );
}

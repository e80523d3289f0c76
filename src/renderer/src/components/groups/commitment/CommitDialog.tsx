/*
 * Draws a dialog with two tabs, one for the hours of a day and a week and one for whether members
 * see them. What the user types or ticks stays in local drafts, which are compared with the open
 * group's commitment to find the tabs that are unsaved. A save runs through useRun and hands its
 * answer to takeFresh, the page's door for a changed group. The plain save button stores the tab
 * on show and leaves the dialog open; submitting the form stores the unsaved tabs one after the
 * other and closes once they have all gone through.
 */
import { type FormEvent, useId, useState } from 'react';
import { fmtLeft, minsUntil } from '../../../durations';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { CloseButton } from '../../kit/CloseButton';
import { OriginDialog } from '../../kit/OriginDialog';
import { Remark } from '../../kit/Remark';
import { Segment } from '../../kit/Segment';
import { SettingCheck } from '../../kit/SettingRow';
import type { GroupDialogProps } from '../detail/dialogs';
import { useOpenGroup } from '../detail/openGroup';
import { hoursDraft, minutesTyped } from '../hours';
import { useRun } from '../useRun';
import { CommitBars } from './CommitBars';
import { History } from './History';
import { HoursField } from './HoursField';

/**
 * The order is that of the switch and also that in which saveAll stores. The names are the keys of
 * NAMES and differs too, and the ones under which said looks up a failure.
 */
const TABS = ['commitment', 'permissions'] as const;
const NAMES = {
  commitment: 'groups.commitment.tabCommitment',
  permissions: 'groups.commitment.tabPermissions',
} as const;

/** Where the user promises themselves how long they will focus this week, and says who may follow it. */
export function CommitDialog({ onClose }: GroupDialogProps) {
  const t = useT();
  // Ties the submit button to the form, since the footer stands outside the form element.
  const form = useId();
  const { detail, takeFresh } = useOpenGroup();
  const { id, commitment } = detail.group;
  const { locked, weekEndsAt, history } = commitment;
  const [tab, setTab] = useState<(typeof TABS)[number]>('commitment');
  // Read once, when the dialog mounts: a fresh group that arrives later does not overwrite what is
  // being typed.
  const [daily, setDaily] = useState(() => hoursDraft(commitment.dailyMinutes));
  const [weekly, setWeekly] = useState(() => hoursDraft(commitment.weeklyMinutes));
  // Undefined until the user touches the check, so until then it follows what the group says, even
  // when that changes.
  const [chosen, setShares] = useState<boolean>();
  const shares = chosen ?? commitment.showToMembers;
  const { run, busy, said } = useRun({ fields: ['daily_minutes', 'weekly_minutes'] });

  // Null for both is what the link in the footer sends, whatever the drafts hold.
  const commit = (daily_minutes: number | null, weekly_minutes: number | null) =>
    run(
      async () => takeFresh(await window.api.groups.setCommitment(id, { daily_minutes, weekly_minutes })),
      'commitment',
    );
  // A draft that comes to 0 minutes is sent as null, not as 0. The result tells whether it went
  // through, which saveAll and closeAfter rely on.
  const save = (at: (typeof TABS)[number]) =>
    at === 'commitment'
      ? commit(minutesTyped(daily) || null, minutesTyped(weekly) || null)
      : run(async () => takeFresh(await window.api.groups.commitVisibility(id, shares)), at);
  // Only the hours are fixed by the lock; the permissions can still be saved.
  const isSet = tab === 'commitment' && locked;
  // With 600 weekly minutes stored, a draft of 600 is not sent from the permissions tab, while one
  // of 630 is. Locked hours are never sent.
  const differs = {
    // On show it is answered even as it is: no promise is an answer too.
    commitment:
      !locked &&
      (tab === 'commitment' ||
        (minutesTyped(daily) || 0) !== commitment.dailyMinutes ||
        (minutesTyped(weekly) || 0) !== commitment.weeklyMinutes),
    permissions: shares !== commitment.showToMembers,
  };
  const unsaved = TABS.filter((at) => differs[at]);
  // Stops at the first tab that fails and shows it, because its message is drawn only there. What
  // was stored before it stays stored. With nothing unsaved it is true at once, and the dialog
  // just closes.
  const saveAll = async () => {
    for (const at of unsaved) {
      if (await save(at)) continue;
      setTab(at);
      return false;
    }
    return true;
  };
  const time = fmtLeft(t, minsUntil(weekEndsAt));
  const title = t('groups.commitment.title');
  return (
    <OriginDialog onClose={onClose} z={60} ariaLabel={title} className="group-dialog">
      {(close) => {
        // Takes a save that is already running, and keeps the dialog with its drafts open if that
        // fails.
        const closeAfter = async (saving: Promise<boolean>) => {
          if (await saving) close();
        };
        const submit = (event: FormEvent) => {
          // Without this the browser would submit the form itself and load a page anew.
          event.preventDefault();
          void closeAfter(saveAll());
        };
        return (
          <>
            <header>
              <h2>{title}</h2>
              <CloseButton label={t('groups.commitment.cancel')} onClick={close} />
            </header>
            <div className="group-dialog-tabs">
              <Segment
                quiet
                label={title}
                value={tab}
                options={TABS.map((value) => ({ value, label: t(NAMES[value]) }))}
                onChange={setTab}
              />
            </div>
            <form id={form} className="group-dialog-body" onSubmit={submit}>
              {tab === 'permissions' ? (
                <>
                  <p>{t('groups.commitment.permissionsDesc')}</p>
                  <div className="group-checks">
                    <SettingCheck
                      title={t('groups.commitment.showToMembers')}
                      hint={t('groups.commitment.showToMembersDesc')}
                      checked={shares}
                      onChange={setShares}
                    />
                  </div>
                </>
              ) : locked ? (
                <>
                  <p className="commit-set">{t('groups.commitment.lockedTitle')}</p>
                  <CommitBars commitment={commitment} />
                  <p>{t('groups.commitment.changeableIn', { time })}</p>
                </>
              ) : (
                <>
                  <p>{t('groups.commitment.blurb')}</p>
                  <div className="commit-hours">
                    <HoursField
                      label={t('groups.commitment.dailyLabel')}
                      value={daily}
                      error={said('daily_minutes')}
                      onChange={setDaily}
                    />
                    <HoursField
                      label={t('groups.commitment.weeklyLabel')}
                      value={weekly}
                      error={said('weekly_minutes')}
                      onChange={setWeekly}
                    />
                  </div>
                  <p>{t('groups.commitment.byEndOfWeek', { time })}</p>
                </>
              )}
              {said(tab) && <Remark tone="wrong">{said(tab)}</Remark>}
              {tab === 'commitment' && history?.hasHistory && <History history={history} />}
            </form>
            <footer>
              {tab === 'commitment' && !locked && (
                <Button look="link" className="mr-auto" disabled={busy} onClick={() => closeAfter(commit(null, null))}>
                  {t('groups.commitment.dontShow')}
                </Button>
              )}
              <Button disabled={busy || isSet} onClick={() => save(tab)}>
                {t('groups.commitment.saveGeneric')}
              </Button>
              <Button look="main" type="submit" form={form} busy={busy} disabled={isSet && unsaved.length === 0}>
                {t('groups.commitment.saveClose')}
              </Button>
            </footer>
          </>
        );
      }}
    </OriginDialog>
  );
}

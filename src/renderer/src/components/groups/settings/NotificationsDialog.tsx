/*
 * Lets a member choose which news of the group reaches them in the app and by email. The group's
 * stored choices are copied into local state when the dialog opens, and the checkboxes change that
 * copy only. Saving splits it over two requests, reminders first and the other kinds second, and
 * hands the second answer to the open group. Without an email address the email rows are shown as
 * off and are saved as off.
 */
import { useState } from 'react';
import type { GroupNotifications } from '../../../store/others/groupDetail';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { CloseButton } from '../../kit/CloseButton';
import { OriginDialog } from '../../kit/OriginDialog';
import { Remark } from '../../kit/Remark';
import { SettingCheck } from '../../kit/SettingRow';
import type { GroupDialogProps } from '../detail/dialogs';
import { useOpenGroup } from '../detail/openGroup';
import { useRun } from '../useRun';

/**
 * The reminders are stored with the user's commitment and the rest with the group's notifications.
 * They are joined here so that one lookup by name serves every row.
 */
type Choices = GroupNotifications & { appReminder: boolean; emailReminder: boolean };

/**
 * Names shared by the sections whose rows differ only in their description.
 */
const APP = 'groups.commitment.notifApp';
const EMAIL = 'groups.commitment.notifEmail';

/** The kinds of news of a group, and the ways to hear them: each with its name and its meaning. */
const SECTIONS = [
  {
    title: 'groups.commitment.notifSecReminder',
    app: ['appReminder', 'groups.commitment.appAlarm', 'groups.commitment.appAlarmDesc'],
    email: ['emailReminder', 'groups.commitment.emailAlarm', 'groups.commitment.emailAlarmDesc'],
  },
  {
    title: 'groups.commitment.notifSecSummary',
    app: ['weeklySummaryApp', APP, 'groups.commitment.notifSummaryAppDesc'],
    email: ['weeklySummaryEmail', EMAIL, 'groups.commitment.notifSummaryEmailDesc'],
  },
  {
    title: 'groups.commitment.notifSecAchievements',
    app: ['achievementApp', APP, 'groups.commitment.notifAchAppDesc'],
    email: ['achievementEmail', EMAIL, 'groups.commitment.notifAchEmailDesc'],
  },
  {
    title: 'groups.notif.coop',
    app: ['coopApp', APP, 'groups.notif.coopApp'],
    email: ['coopEmail', EMAIL, 'groups.notif.coopEmail'],
  },
  {
    title: 'groups.commitment.notifSecJoined',
    app: ['memberJoinedApp', APP, 'groups.commitment.notifJoinedAppDesc'],
    email: undefined,
  },
] as const;

/** Lets the user choose their news of the group. */
export function NotificationsDialog({ onClose }: GroupDialogProps) {
  const t = useT();
  const { detail, takeFresh } = useOpenGroup();
  const { id, commitment, notifications } = detail.group;
  const { hasEmail, appReminder, emailReminder } = commitment;
  // Read once, at the first render. A later change of the group's detail does not overwrite what
  // the user has ticked.
  const [choices, setChoices] = useState<Choices>({ ...notifications, appReminder, emailReminder });
  const { run, busy, said } = useRun();

  const save = () =>
    run(async () => {
      // This `emailReminder` is the ticked one and hides the stored one outside. Both reminders
      // are taken out of `rest`, which goes to the other request.
      const { appReminder: app, emailReminder, ...rest } = choices;
      // Awaited first: if it is refused, `run` stops here and the second request is not sent.
      await window.api.groups.commitReminder(id, { app, email: emailReminder && hasEmail });
      // Each email choice is combined with `hasEmail`, so a stored true is sent as false when
      // there is no address, just as its checkbox shows it.
      const { weeklySummaryEmail, achievementEmail, coopEmail } = rest;
      const answer = await window.api.groups.notificationPrefs(id, {
        ...rest,
        weeklySummaryEmail: weeklySummaryEmail && hasEmail,
        achievementEmail: achievementEmail && hasEmail,
        coopEmail: coopEmail && hasEmail,
      });
      takeFresh(answer);
    });
  // `save` answers whether both requests went through. The main button closes the dialog only on
  // true, so a refusal stays readable; the other button leaves it open either way.
  return (
    <OriginDialog onClose={onClose} z={60} ariaLabel={t('groups.notifications.title')} className="group-dialog">
      {(close) => (
        <>
          <header>
            <h2>{t('groups.notifications.title')}</h2>
            <CloseButton label={t('groups.commitment.cancel')} onClick={close} />
          </header>
          <div className="group-dialog-body">
            {SECTIONS.map(({ title, app, email }) => (
              <section key={title} className="group-checks" aria-label={t(title)}>
                <b>{t(title)}</b>
                {[app, email].map((row) => {
                  // Joined members have no email row.
                  if (!row) return null;
                  const [choice, name, hint] = row;
                  // Compares the tuples themselves, not their contents. It works because `row` is
                  // the very object taken from the section.
                  const off = row === email && !hasEmail;
                  return (
                    <SettingCheck
                      key={choice}
                      title={t(name)}
                      hint={t(hint)}
                      checked={choices[choice] && !off}
                      disabled={off}
                      onChange={(on) => setChoices({ ...choices, [choice]: on })}
                    />
                  );
                })}
              </section>
            ))}
            {!hasEmail && <Remark tone="warning">{t('groups.commitment.emailNeedsAccount')}</Remark>}
          </div>
          <footer>
            {said() && <Remark tone="wrong">{said()}</Remark>}
            <Button disabled={busy} onClick={save}>
              {t('groups.commitment.saveGeneric')}
            </Button>
            <Button look="main" busy={busy} onClick={async () => (await save()) && close()}>
              {t('groups.commitment.saveClose')}
            </Button>
          </footer>
        </>
      )}
    </OriginDialog>
  );
}

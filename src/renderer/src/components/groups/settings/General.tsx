/*
 * Edits how a group works and who can come, on drafts that go back through change. What is visible
 * follows the draft: choosing public replaces the self-report check with the region at once.
 * Member limits and the join code come from the detail of the open group instead, and without a
 * code there is no invite link.
 */
import { useMemo } from 'react';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { Dropdown } from '../../kit/Dropdown';
import { Segment } from '../../kit/Segment';
import { SettingCheck } from '../../kit/SettingRow';
import { useOpenGroup } from '../detail/openGroup';
import { regionOptions } from '../regions';
import type { SettingsProps } from './drafts';
import { InviteLink } from './InviteLink';

/** How a group works, and who can come. */
export function General(props: SettingsProps) {
  const t = useT();
  const { drafts, change } = props;
  const { group, members } = useOpenGroup().detail;
  // Hiding the self-report check does not touch its draft here: the patch for visibility carries
  // that one field.
  const { mode, visibility, selfReport, allowInvites, allowSessions } = drafts;
  // Too many members for a private group. With a privateCap of 10, a group of 10 can still become
  // private and one of 11 cannot.
  const locked = members.length > group.privateCap;
  // Follows the drafted visibility, so the hint names the limit of the choice that was just made.
  const cap = visibility === 'private' ? group.privateCap : group.publicCap;
  // Used twice: as the reason on the private option, and below the switch in place of the usual
  // hint while the group is locked.
  const why = t('groups.visibility.lockedPrivate', { cap: group.privateCap });
  return (
    <>
      <section>
        <b>{t('groups.mode')}</b>
        <Segment
          wide
          label={t('groups.mode')}
          value={mode}
          options={(['chill', 'hardcore'] as const).map((value) => ({
            value,
            label: t(`groups.mode.${value}`),
            icon: value,
          }))}
          onChange={(mode) => change({ mode })}
        />
        <small>{t(`groups.mode.${mode}.hint`)}</small>
      </section>
      <section>
        <b>{t('groups.visibility')}</b>
        <Segment
          wide
          label={t('groups.visibility')}
          value={visibility}
          options={(['private', 'public'] as const).map((value) => ({
            value,
            label: t(`groups.visibility.${value}`),
            needs: locked && value === 'private' && why,
          }))}
          onChange={(visibility) => {
            // Private is dropped while the group is locked, whatever the switch itself does with a
            // locked option. Public passes in either case.
            if (visibility === 'public' || !locked) change({ visibility });
          }}
        />
        <small>{locked ? why : t(`groups.visibility.${visibility}.hint`, { cap })}</small>
      </section>
      <section className="group-checks">
        {visibility === 'private' && (
          <SettingCheck
            title={t('groups.selfReport.setting')}
            hint={t('groups.selfReport.settingHint')}
            checked={selfReport}
            onChange={(selfReport) => change({ selfReport })}
          />
        )}
        <SettingCheck
          title={t('groups.allowInvites')}
          hint={t('groups.allowInvitesHint')}
          checked={allowInvites}
          onChange={(allowInvites) => change({ allowInvites })}
        />
        <SettingCheck
          title={t('groups.allowSessions')}
          hint={t('groups.allowSessionsHint')}
          checked={allowSessions}
          onChange={(allowSessions) => change({ allowSessions })}
        />
      </section>
      {visibility === 'public' && <Region {...props} />}
      {group.joinCode && <InviteLink {...props} />}
    </>
  );
}

/**
 * A component of its own, so the region options are built only while the draft is public.
 */
function Region({ drafts, change }: SettingsProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  // The options depend on the texts and the language. Keeping them spares building the list anew
  // with each change of another draft.
  const regions = useMemo(() => regionOptions(t, lang), [t, lang]);
  return (
    <section>
      <b>{t('groups.region')}</b>
      <Dropdown
        ariaLabel={t('groups.region')}
        value={drafts.region}
        options={regions}
        onChange={(region) => change({ region })}
      />
      <small>{t('groups.regionHint')}</small>
    </section>
  );
}

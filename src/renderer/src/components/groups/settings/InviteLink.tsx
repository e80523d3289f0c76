/*
 * Shows the group's invitation link and join code, and edits how long the link lasts and how many
 * may join by it. Two paths leave here. The limits are drafts, passed up through `change` and sent
 * when the dialog saves. A new code is requested at once, after a question, and the answer
 * replaces the open group's detail, from which link, code and usage are drawn.
 */
import { useState } from 'react';
import { digitsIn } from '../../../../../shared/digits';
import { sentences } from '../../../../../shared/joined';
import { writeInstant } from '../../../../../shared/locale';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { CopyButton } from '../../kit/CopyButton';
import { Dropdown } from '../../kit/Dropdown';
import { Private } from '../../kit/Private';
import { Question } from '../../kit/Question';
import { Remark } from '../../kit/Remark';
import { TextField } from '../../kit/TextField';
import { useOpenGroup } from '../detail/openGroup';
import type { SettingsProps } from './drafts';

/**
 * The most joins that can be typed. A larger number is cut while typing, so 250000 becomes
 * "100000" in the draft.
 */
const JOINS_MAX = 100_000;

/**
 * Days as text, because the draft holds text and is compared with these exactly. '0' means a link
 * that never expires, which differs from an empty draft: that one follows the default.
 */
const LIFETIMES = [
  ['0', 'groups.linkExpiry.never'],
  ['1', 'groups.linkExpiry.day1'],
  ['7', 'groups.linkExpiry.days7'],
  ['30', 'groups.linkExpiry.days30'],
  ['90', 'groups.linkExpiry.days90'],
] as const;

/** The link that lets people in: how long, and how many. */
export function InviteLink({ drafts, change, form }: SettingsProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  // An empty zone is passed on as undefined, so that no zone is named when the expiry is written.
  const timeZone = useTovrin((state) => state.tz || undefined);
  const { detail, takeFresh } = useOpenGroup();
  const [asking, ask] = useState(false);
  const { group } = detail;
  const { linkDays, linkJoins } = drafts;
  // These two defaults only label the choice of having no limit of one's own. They are never
  // copied into the drafts, so an untouched limit keeps following them.
  const { inviteLinkExpiryDaysDefault: days, inviteLinkMaxJoinsDefault: joins, inviteLinkExpiresAt: end } = group;
  // Takes both forms: the default is a number, a draft is text.
  const inDays = (days: string | number) => t('unit.dShort', { n: days });
  const orDefault = (value: string) => t('groups.linkUseDefault', { value });
  // A lifetime that is set but not in the list, such as "14", gets an option of its own. Otherwise
  // the dropdown would hold a value that none of its options has.
  const isOther = linkDays !== '' && !LIFETIMES.some(([value]) => value === linkDays);
  // Works on the stored group and leaves the drafts alone, so limits typed but not yet saved
  // survive a new code.
  const regenerate = async () => takeFresh(await window.api.groups.regenerateCode(group.id));
  // An empty joins field stays empty, because `digits &&` stops before the number is made;
  // `Number('')` would turn it into 0, which means unlimited. A refused regeneration is filed
  // under 'link', so it appears beside the code and not in the dialog's footer.
  return (
    <section className="group-link">
      <b>{t('groups.inviteLink')}</b>
      {group.inviteLink && (
        <div className="group-link-line">
          <TextField
            label={t('groups.inviteLink')}
            value={group.inviteLink}
            onChange={() => {}}
            readOnly
            isPrivate
            onFocus={({ target }) => target.select()}
          />
          <CopyButton text={group.inviteLink} copied={t('groups.copied')}>
            {t('groups.copyLink')}
          </CopyButton>
        </div>
      )}
      <div className="group-link-line">
        <code>
          <Private value={group.joinCode} />
        </code>
        <CopyButton size="sm" text={group.joinCode} copied={t('groups.copied')}>
          {t('groups.copy')}
        </CopyButton>
        <Button size="sm" look="bare" disabled={form.busy} onClick={() => ask(true)}>
          {t('groups.regenerateLink')}
        </Button>
      </div>
      {form.said('link') && <Remark tone="wrong">{form.said('link')}</Remark>}
      <small>{t('groups.linkHint')}</small>
      {group.inviteLinkState === 'expired' && <Remark tone="warning">{t('groups.linkExpired')}</Remark>}
      {group.inviteLinkState === 'exhausted' && <Remark tone="warning">{t('groups.linkExhausted')}</Remark>}
      <div className="group-link-limits">
        <div>
          <h3>{t('groups.linkExpiry')}</h3>
          <Dropdown
            ariaLabel={t('groups.linkExpiry')}
            value={linkDays}
            options={[
              { value: '', label: orDefault(days === 0 ? t('groups.linkExpiry.never') : inDays(days)) },
              ...(isOther ? [{ value: linkDays, label: inDays(linkDays) }] : []),
              ...LIFETIMES.map(([value, key]) => ({ value, label: t(key) })),
            ]}
            onChange={(linkDays) => change({ linkDays })}
          />
        </div>
        <div>
          <h3>{t('groups.linkMaxJoins')}</h3>
          <TextField
            label={t('groups.linkMaxJoins')}
            placeholder={orDefault(joins === 0 ? t('groups.linkMaxJoins.unlimited') : String(joins))}
            inputMode="numeric"
            autoComplete="off"
            value={linkJoins}
            read={digitsIn}
            onChange={(digits) => change({ linkJoins: digits && String(Math.min(JOINS_MAX, Number(digits))) })}
          />
        </div>
      </div>
      <small>{t('groups.linkZeroMeans')}</small>
      <p>
        {sentences(
          t.lang,
          t('groups.linkJoinsUsed', { n: group.inviteLinkJoins }),
          end && t('groups.linkExpiresOn', { date: writeInstant(new Date(end), lang, { timeZone }) }),
        )}
      </p>
      {asking && (
        <Question
          title={t('groups.regenerateTitle')}
          yes={t('groups.regenerateLink')}
          no={t('groups.cancel')}
          danger
          z={70}
          onYes={() => void form.run(regenerate, 'link')}
          onClose={() => ask(false)}
        >
          {t('groups.regenerateBody')}
        </Question>
      )}
    </section>
  );
}

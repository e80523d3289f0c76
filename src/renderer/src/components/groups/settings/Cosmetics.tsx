/*
 * Edits the name, description, icon and colour of a group. All fields are controlled: their values
 * come from drafts, and a change goes back through change as a patch with just that field. Nothing
 * is sent from here; refusals arrive through form and are shown at the name and the description.
 * The drafted colour tints the icon choices at once, before it is saved.
 */
import { type CSSProperties, useId } from 'react';
import { useT } from '../../../useT';
import { Remark } from '../../kit/Remark';
import { TextField } from '../../kit/TextField';
import { Tip } from '../../kit/Tip';
import { GROUP_COLORS, groupColorHex } from '../colors';
import { GROUP_ICONS, GroupIcon } from '../GroupIcon';
import type { SettingsProps } from './drafts';

const NAME_MAX = 60;
/**
 * Serves the counter, the maxLength and the cut in onChange, which must agree. The cut also holds
 * for input that gets past maxLength. All three count UTF-16 units, so an emoji that takes two of
 * them fills the field after 140.
 */
const ABOUT_MAX = 280;

/** How a group presents itself. */
export function Cosmetics({ drafts, change, form }: SettingsProps) {
  const t = useT();
  // Links the heading's label to the textarea and, with a suffix, the textarea to its error text.
  // A generated id cannot clash with another field on the page.
  const about = useId();
  // The two radio groups compare icon and iconColor with the ids of their lists; an id that is in
  // neither list leaves its group without a checked choice.
  const { name, profileText, icon, iconColor } = drafts;
  // The form keeps this error under profile_text, although the draft is called profileText.
  // Another key would leave the field unmarked.
  const wrong = form.said('profile_text');
  return (
    <>
      <section>
        <h3>{t('groups.rename')}</h3>
        <TextField
          label={t('groups.rename')}
          value={name}
          onChange={(name) => change({ name })}
          maxLength={NAME_MAX}
          error={form.said('name')}
          autoComplete="off"
        />
      </section>
      <section>
        <h3>
          <label htmlFor={about}>{t('groups.profile')}</label>
          <span>
            {profileText.length}/{ABOUT_MAX}
          </span>
        </h3>
        <div className="near">
          <textarea
            id={about}
            className={`field ${wrong ? 'is-wrong' : ''}`}
            rows={3}
            placeholder={t('groups.profilePlaceholder')}
            maxLength={ABOUT_MAX}
            value={profileText}
            aria-invalid={wrong ? true : undefined}
            aria-describedby={wrong ? `${about}-remark` : undefined}
            onChange={({ target }) => change({ profileText: target.value.slice(0, ABOUT_MAX) })}
          />
          {wrong && (
            <Remark tone="wrong" id={`${about}-remark`}>
              {wrong}
            </Remark>
          )}
        </div>
      </section>
      <section>
        <h3>{t('groups.icon')}</h3>
        <fieldset
          className="group-picks"
          aria-label={t('groups.icon')}
          style={{ '--tint': groupColorHex(iconColor) } as CSSProperties}
        >
          {GROUP_ICONS.map((id, at) => (
            <label key={id}>
              <input
                type="radio"
                name="group-icon"
                aria-label={`${t('groups.icon')} ${at + 1}`}
                checked={id === icon}
                onChange={() => change({ icon: id })}
              />
              <GroupIcon id={id} color={iconColor} size={18} />
            </label>
          ))}
        </fieldset>
      </section>
      <section>
        <h3>{t('groups.iconColor')}</h3>
        <fieldset className="group-picks is-colors" aria-label={t('groups.iconColor')}>
          {GROUP_COLORS.map(({ id, hex }) => (
            <Tip key={id} text={t(`groups.color.${id}`)}>
              <label style={{ '--tint': hex } as CSSProperties}>
                <input
                  type="radio"
                  name="group-color"
                  aria-label={t(`groups.color.${id}`)}
                  checked={id === iconColor}
                  onChange={() => change({ iconColor: id })}
                />
                <i />
              </label>
            </Tip>
          ))}
        </fieldset>
      </section>
    </>
  );
}

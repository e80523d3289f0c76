/*
 * Shows the user's name among the account details and swaps it for a small form on request.
 * NameRow holds only whether the form is open; EditName holds the drafts and calls onDone both
 * after a save and on cancel. A save goes through trimming, the word filter and then the account
 * service. The name on show comes from the props, so a saved one appears when they change.
 */
import { type KeyboardEvent, useState } from 'react';
import type { AccountView } from '../../../../shared/account';
import { firstViolation } from '../../../../shared/moderation/filter';
import { useT } from '../../useT';
import { change } from '../account/request';
import { Decide } from '../account/security/AccountSecurity';
import { DescriptionDetails, DescriptionRow, DescriptionTerm } from '../account/security/Description';
import { callErrorText } from '../account/security/SentForm';
import { isEnter } from '../kit/keys';
import { Private, usePrivateInput } from '../kit/Private';
import { Remark } from '../kit/Remark';
import { TextField } from '../kit/TextField';

type Named = Pick<AccountView, 'firstName' | 'lastName' | 'name' | 'email'>;

/** The user's name, changed where it stands. */
export function NameRow({ firstName, lastName, name, email }: Named) {
  const t = useT();
  const [editing, setEditing] = useState(false);
  // A first name alone, "Ada" and "", gives "Ada " and is trimmed to "Ada". With both empty, only
  // a space is left, which trims to nothing, and the row falls back to name and then to email.
  return (
    <DescriptionRow state={String(editing)}>
      <DescriptionTerm>{t('account.field.name')}</DescriptionTerm>
      {editing ? (
        <EditName firstName={firstName} lastName={lastName} onDone={() => setEditing(false)} />
      ) : (
        <DescriptionDetails edit={{ label: t('account.name.edit'), onClick: () => setEditing(true) }}>
          <Private value={`${firstName} ${lastName}`.trim() || name || email} />
        </DescriptionDetails>
      )}
    </DescriptionRow>
  );
}

function EditName({ onDone, ...before }: Pick<Named, 'firstName' | 'lastName'> & { onDone: () => void }) {
  const t = useT();
  // The props only give the first value: new ones that arrive during editing don't overwrite what
  // has been typed. Closing the form discards the drafts, as it is unmounted.
  const [firstName, setFirstName] = useState(before.firstName);
  const [lastName, setLastName] = useState(before.lastName);
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState('');
  // The same props go to both fields, so a single eye serves the two.
  const { inputProps, eye } = usePrivateInput();
  const first = firstName.trim();
  const last = lastName.trim();
  const save = async () => {
    // Enter gets here without the button, so its disabled state isn't enough. A first name of
    // spaces alone is turned away, and so is a second save while one is under way; an empty last
    // name is allowed.
    if (!first || busy) return;
    if (firstViolation(first, last)) return setError(t('account.name.profanity'));
    setBusy(true);
    setError('');
    // The comparison uses the trimmed names, because those were sent: for a draft of " Ada " the
    // account should answer "Ada".
    const result = await change(
      window.api.account.setName(first, last),
      ({ firstName, lastName }) => firstName === first && lastName === last,
    );
    // On success busy stays set, since onDone takes the form away. Only a failure frees the button
    // again.
    if (result?.ok) return onDone();
    setBusy(false);
    setError(callErrorText(result, 'account.name.error'));
  };
  // Escape pressed while an input method is composing belongs to that composition and must not
  // close the form. Enter saves only from a text field, so that on a button it still presses the
  // button. Keys not handled here return early and keep their default action.
  const press = (event: KeyboardEvent) => {
    if (event.key === 'Escape' && !event.nativeEvent.isComposing) onDone();
    else if (isEnter(event) && event.target instanceof HTMLInputElement) save();
    else return;
    event.preventDefault();
  };
  return (
    <dd className="name-edit" onKeyDown={press}>
      <TextField
        label={t('account.name.first')}
        autoComplete="given-name"
        autoFocus
        value={firstName}
        onChange={setFirstName}
        invalid={error !== ''}
        {...inputProps}
      />
      <TextField
        label={t('account.name.last')}
        autoComplete="family-name"
        value={lastName}
        onChange={setLastName}
        {...inputProps}
      />
      {eye}
      <Decide save={t('account.name.save')} busy={busy} disabled={!first} onCancel={onDone} onSave={save} />
      {error && <Remark tone="wrong">{error}</Remark>}
    </dd>
  );
}

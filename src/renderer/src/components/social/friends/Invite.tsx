/*
 * Shows the user's own code to pass on, and a form that takes somebody else's. The own code comes
 * from the friends store and goes to both halves: one displays and copies it, the other compares
 * it with what is typed, to turn it down before a request is sent. A code that the service takes
 * empties the field and has the friends read anew; a refusal leaves the field as it is and shows
 * the reason.
 */
import { type FormEvent, useState } from 'react';
import { record } from '../../../../../shared/read';
import { useTovrin } from '../../../store/index';
import { friends } from '../../../store/others/friends';
import { useOffline } from '../../../store/reading';
import { useT } from '../../../useT';
import { apiErrorText } from '../../kit/apiError';
import { Button } from '../../kit/Button';
import { CopyButton } from '../../kit/CopyButton';
import { Private } from '../../kit/Private';
import { Remark } from '../../kit/Remark';
import { TextField } from '../../kit/TextField';
import { useBusy } from '../../kit/useBusy';
import { useNote } from '../../kit/useNote';

/**
 * Caps what the field takes. A shorter code is not held back here but goes to the service.
 */
const CODE_LENGTH = 16;

/** How two people become friends: one gives the other their code. */
export function Invite({ autoFocus }: { autoFocus?: true }) {
  const code = friends.use(({ value }) => value?.invite_code);
  return (
    <>
      <OwnCode code={code} />
      <AddFriend own={code} autoFocus={autoFocus} />
    </>
  );
}

function OwnCode({ code }: { code?: string }) {
  const t = useT();
  return (
    <section className="invite">
      <h2>{t('friends.yourCode')}</h2>
      <p>{t('friends.codeHint')}</p>
      <div className="invite-code">
        <b>{code ? <Private value={code} /> : '········'}</b>
        <CopyButton look="main" text={code} copied={t('friends.copied')}>
          {t('friends.copy')}
        </CopyButton>
      </div>
    </section>
  );
}

/**
 * Compares without outer spaces and case: " ab12 " typed against "AB12" is a match. While the own
 * code is not known yet the answer is false, so nothing is held back.
 */
const isOwnCode = (typed: string, own = ''): boolean =>
  own !== '' && typed.trim().toUpperCase() === own.trim().toUpperCase();

function AddFriend({ own, autoFocus }: { own?: string; autoFocus?: true }) {
  const t = useT();
  const offline = useOffline();
  const [code, setCode] = useState('');
  const { busy, run } = useBusy();
  const [note, setNote] = useNote();
  const add = (event: FormEvent) => {
    // Has to come before the checks, or a submit that they stop would make the browser load the
    // page anew.
    event.preventDefault();
    if (offline || busy || !code.trim()) return;
    if (isOwnCode(code, own)) {
      setNote({ tone: 'wrong', text: t('friends.ownCode') });
      return;
    }
    // Takes away the note of the last attempt, so that it does not stand beside a request under
    // way.
    setNote(undefined);
    void run(
      () => window.api.friends.add(code),
      (answer) => {
        const { status } = record(answer);
        setCode('');
        setNote({ tone: 'good', text: t(status === 'accepted' ? 'friends.nowFriends' : 'friends.requestSent') });
        // Handing back the promise leaves it to run to wait for the reading and its failure.
        return useTovrin.getState().refreshSocialNow(['friends']);
      },
      (error) => setNote({ tone: 'wrong', text: apiErrorText(t, error) }),
    );
  };
  return (
    <section className="invite">
      <h2>{t('friends.addTitle')}</h2>
      <p>{t('friends.addHint')}</p>
      <form className="field-line invite-add" onSubmit={add}>
        <TextField
          label={t('friends.addPlaceholder')}
          value={code}
          onChange={setCode}
          maxLength={CODE_LENGTH}
          disabled={offline}
          isPrivate
          autoFocus={autoFocus}
          autoComplete="off"
          spellCheck={false}
          data-code={code !== '' || undefined}
        />
        <Button type="submit" busy={busy} disabled={offline}>
          {t('friends.add')}
        </Button>
      </form>
      {note && <Remark tone={note.tone}>{note.text}</Remark>}
    </section>
  );
}

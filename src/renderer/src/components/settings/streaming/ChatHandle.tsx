import { useEffect, useState } from 'react';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { isEnter } from '../../kit/keys';
import { Remark } from '../../kit/Remark';
import { TextField } from '../../kit/TextField';

const HANDLE_RE = /^[a-z0-9_]{3,25}$/;
const SAVED_MS = 1500;

interface ChatHandleProps {
  /** The one that chat knows. */
  handle: string;
  busy: boolean;
  /** Rises with each change that the service has taken. */
  saves: number;
  error: string;
  onSave: (handle: string) => Promise<boolean>;
}

/** The user's name in chat. */
export function ChatHandle({ handle, busy, saves, error, onSave }: ChatHandleProps) {
  const t = useT();
  /** The text that is typed and not saved yet: answers to other changes leave it alone. */
  const [draft, setDraft] = useState<string | null>(null);
  const [shown, setShown] = useState(saves);
  useEffect(() => {
    const timer = setTimeout(setShown, SAVED_MS, saves);
    return () => clearTimeout(timer);
  }, [saves]);
  const typed = draft ?? handle;
  const isNew = typed !== handle;
  const canSave = !busy && isNew && HANDLE_RE.test(typed);
  const save = async () => {
    if (canSave && (await onSave(typed))) setDraft((draft) => (draft === typed ? null : draft));
  };
  return (
    <div className="stream-part">
      <span>{t('chat.handle')}</span>
      <div className="stream-line">
        <TextField
          label={t('chat.handle')}
          placeholder=""
          autoComplete="off"
          spellCheck={false}
          maxLength={25}
          value={typed}
          invalid={error !== ''}
          onChange={(typed) => setDraft(typed.toLowerCase().replace(/\s/g, ''))}
          onKeyDown={(event) => isEnter(event) && save()}
        />
        <Button disabled={!canSave} onClick={save}>
          <span aria-live="polite">{t(saves !== shown && !isNew ? 'chat.saved' : 'chat.save')}</span>
        </Button>
      </div>
      <small>{t('chat.handleHint')}</small>
      {error && <Remark tone="wrong">{error}</Remark>}
    </div>
  );
}

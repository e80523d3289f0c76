/*
 * Loads the chat profile of the signed-in user once, then shows a form in which each change is
 * saved by itself. A save sends only the changed field plus the language, and the profile that
 * comes back replaces the one held by `Chat`, from which the form is drawn again. The user is the
 * key of `Chat`, so another user starts with an empty state and a new request.
 */
import { useEffect, useState } from 'react';
import type { Json } from '../../../../../shared/read';
import type { StreamProfile } from '../../../../../shared/stream';
import { readFailure } from '../../../failure';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { apiErrorText } from '../../kit/apiError';
import { Dropdown } from '../../kit/Dropdown';
import { Remark } from '../../kit/Remark';
import { SettingCheck } from '../../kit/SettingRow';
import { SettingsGroup } from '../../kit/SettingsGroup';
import { useBusy } from '../../kit/useBusy';
import { whoIsHere } from '../whoIsHere';
import { ChatHandle } from './ChatHandle';
import { ChatLines } from './ChatLines';

/** The commands for the chat of the user's stream, through the bot that is there already. */
export function StreamChatSettings() {
  const t = useT();
  const user = useTovrin(whoIsHere);
  return (
    <SettingsGroup title={t('chat.title')} subtitle={t('chat.body')}>
      {user === null ? <p className="card-note">{t('chat.signIn')}</p> : <Chat key={user} />}
    </SettingsGroup>
  );
}

function Chat() {
  const t = useT();
  // Undefined while the request runs, 'failed' when it was rejected, otherwise the profile.
  // 'failed' is a truthy string, so it has to be told apart from a profile explicitly.
  const [profile, setProfile] = useState<StreamProfile | 'failed'>();
  useEffect(() => {
    window.api.streamChat.get().then(setProfile, () => setProfile('failed'));
  }, []);
  if (!profile) return <p className="card-note">…</p>;
  if (profile !== 'failed') return <ChatForm profile={profile} onChange={setProfile} />;
  return (
    <div className="card-note">
      <Remark tone="wrong">{t('chat.error')}</Remark>
    </div>
  );
}

interface ChatFormProps {
  profile: StreamProfile;
  onChange: (profile: StreamProfile) => void;
}

/** Shows what the service has; each change waits for its answer. */
function ChatForm({ profile, onChange }: ChatFormProps) {
  const t = useT();
  const { busy, error: refusal, run } = useBusy();
  // Counts successful saves, so that `ChatHandle` can notice one even when the profile it gets
  // looks the same as before.
  const [saves, setSaves] = useState(0);
  // Sharing cannot be switched while `handle` is null or empty. The dropdown works with strings,
  // so a null `groupId` becomes '' and goes back as null, while 7 becomes '7' and goes back as the
  // number 7.
  const { enabled, handle, groupId, groups, commands } = profile;
  // The language is read from the store at the moment of saving, so a switch of language since the
  // last render still counts.
  const save = (update: Json) =>
    run(
      () => window.api.streamChat.save({ ...update, lang: useTovrin.getState().lang }),
      (saved) => {
        onChange(saved);
        setSaves((saves) => saves + 1);
      },
    );
  // Words that came with the refusal go first; the general text stands in when there are none. It
  // is handed on only when there is a refusal.
  const said = readFailure(refusal).said ? apiErrorText(t, refusal) : t('chat.error');
  return (
    <>
      <ChatHandle
        handle={handle ?? ''}
        busy={busy}
        saves={saves}
        error={refusal === undefined ? '' : said}
        onSave={(handle) => save({ handle })}
      />
      <SettingCheck
        title={t('chat.enable')}
        hint={t('chat.enableHint')}
        checked={enabled}
        disabled={busy || !handle}
        onChange={(enabled) => save({ enabled })}
      />
      <div className="stream-part">
        <span>{t('chat.group')}</span>
        <Dropdown
          ariaLabel={t('chat.group')}
          disabled={busy}
          value={String(groupId ?? '')}
          options={[
            { value: '', label: t('chat.groupNone') },
            ...groups.map(({ id, name }) => ({ value: String(id), label: name })),
          ]}
          onChange={(id) => save({ groupId: id ? Number(id) : null })}
        />
      </div>
      <ChatLines commands={commands} />
    </>
  );
}

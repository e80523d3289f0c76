/*
 * Shows the name and note of a shared sky and lets a permitted user edit them. A draft of null
 * means reading; any other draft opens the fields. Each draft that differs from the saved words is
 * handed to useUnsaved under a key of its own, from which a later mount starts again. Saving sends
 * only what changed, then closes the draft and reports the words through onSaved; a refusal keeps
 * the draft, except for status 403, which ends editing through onDenied.
 */
import { type KeyboardEvent, useId, useState } from 'react';
import { isClean } from '../../../../../shared/moderation/filter';
import type { Json } from '../../../../../shared/read';
import { ART_NAME_MAX } from '../../../../../shared/sky/sky';
import { refusalText } from '../../../store/others/coopRefusal';
import { currentWindowHours } from '../../../store/others/coopWindow';
import type { SharedSky } from '../../../store/others/sharedSky';
import { useT } from '../../../useT';
import { apiErrorStatus } from '../../kit/apiError';
import { Button } from '../../kit/Button';
import { Icon } from '../../kit/Icon';
import { isEnter } from '../../kit/keys';
import { Press } from '../../kit/Press';
import { Remark } from '../../kit/Remark';
import { useBusy } from '../../kit/useBusy';
import { useKeptFocus } from '../../kit/useKeptFocus';
import { unsavedWords, useUnsaved } from '../unsaved';

/**
 * The limit of the note field; the browser stops further typing there.
 */
const COOP_NOTE_MAX = 2000;
/** From here on the user is told how long the name is. */
const COUNTED_FROM = Math.floor(ART_NAME_MAX * 0.8);

interface Words {
  name: string;
  note: string;
}

/**
 * Spaces alone count as blank, both when choosing to open the editor and after a save.
 */
const isBlank = ({ name, note }: Words) => !name.trim() && !note.trim();

/** Only the changed words; null for those that were emptied. */
function wordsPatch(saved: Words, now: Words): Json {
  // Text goes out as typed, not trimmed; only text of nothing but spaces turns into null. From
  // "Lyra" with note "hi", a name of "  " and the same note give { art_name: null }, without a
  // note key.
  const change = (text: string) => (text.trim() ? text : null);
  return {
    ...(now.name !== saved.name && { art_name: change(now.name) }),
    ...(now.note !== saved.note && { note: change(now.note) }),
  };
}

interface SkyWordsProps {
  sky: SharedSky;
  editable: boolean;
  onSaved: (words: Pick<SharedSky, 'artName' | 'note'>) => void;
  /** The user may not name it. */
  onDenied: (error: unknown) => void;
}

/** The name that its users give a sky, and a note on it. Both are written and saved together. */
export function SkyWords({ sky, editable, onSaved, onDenied }: SkyWordsProps) {
  const t = useT();
  const id = useId();
  const saved: Words = { name: sky.artName ?? '', note: sky.note ?? '' };
  // The sky's id is part of both keys, so drafts of different skies stay apart.
  const [nameOf, noteOf] = [`name ${sky.id}`, `note ${sky.id}`];
  /** The words that are being written. */
  const [draft, setDraft] = useState<Words | null>(() => {
    // The saved word steps in only where undefined was kept. A draft that was emptied on purpose
    // is kept as empty text and comes back as such.
    const [name = saved.name, note = saved.note] = [unsavedWords(nameOf), unsavedWords(noteOf)];
    // Opens for writing at once if the sky has no words yet, or if a kept draft differs from what
    // is saved; otherwise the words are shown for reading.
    return isBlank(saved) || name !== saved.name || note !== saved.note ? { name, note } : null;
  });
  // Undefined says that there is nothing unsaved: with no draft, or once the text is back to the
  // saved one.
  useUnsaved(nameOf, draft && draft.name !== saved.name ? draft.name : undefined);
  useUnsaved(noteOf, draft && draft.note !== saved.note ? draft.note : undefined);
  const [wrong, setWrong] = useState<'unfit' | { error: unknown }>();
  const { busy, run } = useBusy();
  const kept = useKeptFocus(draft !== null);
  const isDuo = sky.category === 'duo';
  const noteLabel = t(isDuo ? 'constellation.noteLabel' : 'coop.detail.noteLabel');
  const note = saved.note.trim() && (
    <div className="sky-words">
      <small>{noteLabel}</small>
      <p className="sky-note">{saved.note}</p>
    </div>
  );
  // Someone who may not edit sees the note alone, and nothing if it is blank. The return stands
  // below all hooks so that their order holds when editable changes.
  if (!editable) return note || null;

  if (!draft) {
    const edit = t('constellation.editName');
    return (
      <>
        <div className="sky-words" {...kept}>
          <small>{t('constellation.nameLabel')}</small>
          <Press className="sky-said" tip={edit} aria-description={edit} onClick={() => setDraft(saved)} data-next>
            <span>{saved.name.trim() ? saved.name : t('coop.group.unnamed')}</span>
            <Icon name="edit" size={14} />
          </Press>
        </div>
        {note}
      </>
    );
  }

  // Worked out anew from the draft on each render, so typing a word back to its saved form makes
  // the save button disappear again.
  const patch = wordsPatch(saved, draft);
  const changed = Object.keys(patch).length > 0;
  // Any typing also takes back the last complaint, which was about the former text.
  const write = (part: Partial<Words>) => {
    setDraft({ ...draft, ...part });
    setWrong(undefined);
  };
  const cancel = () => {
    setWrong(undefined);
    setDraft(null);
  };
  async function save(now: Words): Promise<void> {
    // Enter reaches this without the button, so a second save has to be stopped here as well.
    if (busy) return;
    // An unfit name is stopped before anything is sent, and the complaint is tied to the name
    // field. A blank name has nothing to check.
    if (now.name.trim() && !isClean(now.name)) return setWrong('unfit');
    // Enter on unchanged words just closes the editor, without a request.
    if (!changed) return cancel();
    await run(
      () => window.api.coop.name(sky.id, patch),
      () => {
        cancel();
        // Must follow cancel, which sets the draft to null: the later call wins. A sky left
        // without words keeps its empty fields open, just as it would on mounting.
        if (isBlank(now)) setDraft({ name: '', note: '' });
        // Blank words are reported as undefined, the form in which a sky without them is held.
        onSaved({ artName: now.name.trim() ? now.name : undefined, note: now.note.trim() ? now.note : undefined });
      },
      (error) => {
        // Words that could not be saved stay as they were typed, unless they never can be.
        if (apiErrorStatus(error) === 403) {
          // The draft is dropped before the parent hears of it, as it could not be saved on
          // another try either.
          cancel();
          onDenied(error);
        } else setWrong({ error });
      },
    );
  }
  // Enter saves from the name field only; in the note it has to make a new line. Escape closes the
  // editor only if nothing was changed, and not while an input method is composing, where it
  // belongs to that.
  const press = (event: KeyboardEvent, short: boolean) => {
    if (short && isEnter(event)) void save(draft);
    else if (event.key === 'Escape' && !event.nativeEvent.isComposing && !changed) cancel();
    else return;
    // Reached only for keys that were handled; for the others the browser does its usual work.
    event.preventDefault();
  };
  return (
    <div className="sky-words" {...kept}>
      <label htmlFor={`${id}-name`}>{t('constellation.nameLabel')}</label>
      <span className={`field ${wrong === 'unfit' ? 'is-wrong' : ''}`}>
        <input
          id={`${id}-name`}
          data-next
          value={draft.name}
          maxLength={ART_NAME_MAX}
          placeholder={t('constellation.namePlaceholder')}
          readOnly={busy}
          aria-invalid={wrong === 'unfit' || undefined}
          aria-describedby={wrong === 'unfit' ? `${id}-wrong` : undefined}
          onChange={({ target }) => write({ name: target.value })}
          onKeyDown={(event) => press(event, true)}
        />
        {draft.name.length >= COUNTED_FROM && (
          <small className="num muted">
            {draft.name.length}/{ART_NAME_MAX}
          </small>
        )}
      </span>
      {wrong === 'unfit' && (
        <Remark tone="wrong" id={`${id}-wrong`}>
          {t('constellation.nameProfanity')}
        </Remark>
      )}
      <label htmlFor={`${id}-note`} className="mt-3.5">
        {noteLabel}
      </label>
      <textarea
        id={`${id}-note`}
        className="field"
        rows={3}
        value={draft.note}
        maxLength={COOP_NOTE_MAX}
        placeholder={t(isDuo ? 'constellation.notePlaceholder' : 'coop.detail.notePlaceholder')}
        readOnly={busy}
        onChange={({ target }) => write({ note: target.value })}
        onKeyDown={(event) => press(event, false)}
      />
      {typeof wrong === 'object' && (
        <Remark tone="wrong">{refusalText(t, wrong.error, {}, currentWindowHours())}</Remark>
      )}
      <footer>
        <Button look="bare" size="sm" disabled={busy} onClick={cancel}>
          {t('common.cancel')}
        </Button>
        {changed && (
          <Button look="main" size="sm" busy={busy} onClick={() => save(draft)}>
            {t('constellation.saveAction')}
          </Button>
        )}
      </footer>
    </div>
  );
}

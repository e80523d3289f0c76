/*
 * Shows one past night as a full page and lets its user change the night's name and note. Both
 * editors give useEditInPlace a keep function that writes through the sky words and tells the
 * caller by onSaved, so the parent can bring a fresh day. The note can also be written by the AI:
 * the typed words are saved first, then the facts of the day are sent, and the answer replaces the
 * draft. The sky words are built anew for each request, so that each is tied to the user who made
 * it.
 */
import { useState } from 'react';
import type { Day } from '../../../../../shared/days';
import { isClean } from '../../../../../shared/moderation/filter';
import { ART_NAME_MAX, type SkyDay } from '../../../../../shared/sky/sky';
import { skyWords } from '../../../../../shared/sky/words';
import { useTovrin } from '../../../store/index';
import { scopeCurrent, scopeTicket } from '../../../sync/scope';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { Icon } from '../../kit/Icon';
import { FullPage } from '../../kit/ModalShell';
import { useMask } from '../../kit/mask';
import { useToast } from '../../kit/toasts';
import { useForAWhile } from '../../kit/useForAWhile';
import { ConstellationArt } from '../art/ConstellationArt';
import { ArtSky } from '../art/frames';
import { ArtCaption, ArtTitleRow, type ProfilePin } from '../art/heading';
import { dotText } from '../today/moments';
import { QuoteText } from '../today/QuoteText';
import { type DayQuote, useDayQuote } from '../today/quotes';
import { ToldStars } from '../today/ToldStars';
import { artName, captionLabel, dayLabel, soloCaptionFacts } from '../words';
import { artNotePayload } from './artNote';
import { type Outcome, useEditInPlace } from './useEditInPlace';
import { Words } from './Words';

/**
 * Call this at the start of each request and don't hold on to the result: the ticket is taken
 * here, and one kept over a change of user would be out of date, so that later edits would no
 * longer schedule a push.
 */
const words = () => {
  const user = scopeTicket();
  return skyWords({
    constellation: window.api.constellation,
    isClean,
    complete: (request) => window.api.ai.complete(request),
    lang: () => useTovrin.getState().lang,
    // An edit may finish after the user has changed. Then the ticket is no longer current and no
    // push is scheduled, since the date would be sent among another user's days.
    edited: (date) => scopeCurrent(user) && useTovrin.getState().schedulePushSync({ gallery: [date] }),
    // Takes its own ticket at the moment of the call, not the one from above. The function it
    // returns tells whether that same user is still there.
    markUser() {
      const ticket = scopeTicket();
      return () => scopeCurrent(ticket);
    },
  });
};

interface NightViewProps {
  day: SkyDay;
  pin: ProfilePin;
  /** Words of the day have changed. */
  onSaved: () => Promise<void>;
  onClose: () => void;
}

/** One past night of the user's own: its sky, its name, and a note for later. */
export function NightView({ day, pin, onSaved, onClose }: NightViewProps) {
  const t = useT();
  const mask = useMask();
  const lang = useTovrin((state) => state.lang);
  const quote = useDayQuote(day);
  // Also serves as the page title when artName gives nothing.
  const long = dayLabel(day.date, lang);
  // Perfected is asked first, because a night can be both: with perfected and discovered set, the
  // label must be the higher of the two.
  const state = day.perfected ? 'perfected' : day.discovered ? 'discovered' : 'building';
  return (
    <FullPage onBack={onClose} backLabel={t('constellation.galleryLabel')}>
      <ArtTitleRow as="h1" title={artName(day, quote?.name) ?? long} badge={{ kind: 'solo' }} pin={pin} />
      <div className="night-wide">
        <ArtSky className="aspect-square">
          <ConstellationArt day={day} label={t(`constellation.state.${state}`)} />
          <ToldStars day={day} label={t('skyCoach.s3.title')} tell={(dot) => dotText(t, dot, mask)} />
        </ArtSky>
        <ArtCaption label={captionLabel(t, soloCaptionFacts(day, quote?.name))} date={long} />
        {quote && <QuoteText {...quote} />}
        <NameEditor key={`name ${day.date}`} day={day} onSaved={onSaved} />
        <NoteEditor key={`note ${day.date}`} day={day} quote={quote} onSaved={onSaved} />
      </div>
    </FullPage>
  );
}

type EditorProps = Pick<NightViewProps, 'day' | 'onSaved'>;

/**
 * The page keys this by date, so another night mounts a new editor. Without the key, the draft of
 * one night would live on in the field of the next.
 */
function NameEditor({ day: { date, name = '' }, onSaved }: EditorProps) {
  const t = useT();
  const keep = async (text: string): Promise<Outcome> => {
    const answer = await words().setConstellationName(date, text);
    // This must come before the test for truth: 'unfit' is a non-empty string and would otherwise
    // count as saved.
    if (answer === 'unfit') return 'unfit';
    // Not waited for, so the editor is free as soon as the name is kept, however long the parent
    // takes to load it again.
    if (answer) void onSaved();
    return answer ? 'saved' : 'failed';
  };
  const draft = useEditInPlace(name, { of: `name ${date}`, keep });
  return (
    <Words
      label={t('constellation.nameLabel')}
      placeholder={t('constellation.namePlaceholder')}
      editLabel={t('constellation.editName')}
      words={draft}
      maxLength={ART_NAME_MAX}
    />
  );
}

const SAVED_MS = 1800;

/**
 * Unlike the name, a note has no 'unfit' outcome: it is saved or it failed. The AI button shows
 * for a signed-in user while the field is open or the AI is writing, and goes once the day has an
 * aiNoteAt.
 */
function NoteEditor({ day, quote, onSaved }: EditorProps & { quote: DayQuote | null }) {
  const t = useT();
  const toast = useToast();
  const { date, note = '', aiNoteAt } = day;
  const signedIn = useTovrin((state) => state.account?.signedIn === true);
  const [writing, setWriting] = useState(false);
  /** Each time that it was. */
  const [saved, setSaved] = useForAWhile<number>(SAVED_MS);
  const keep = async (text: string): Promise<Outcome> => {
    if (!(await words().setConstellationNote(date, text))) return 'failed';
    setSaved(Date.now());
    void onSaved();
    return 'saved';
  };
  // Only its user reads it.
  const draft = useEditInPlace(note, { of: `note ${date}`, keep, keepsOnLeave: true });

  // Saving an unchanged draft also answers 'saved', so an empty or untouched note goes straight on
  // to the request. When the save fails the AI is not asked, and the remark under the field tells
  // why, without a toast.
  async function letWrite(): Promise<void> {
    if (writing) return;
    setWriting(true);
    // The typed words are kept, whatever comes of the request.
    if ((await draft.save()) === 'saved') {
      const focusMinutes = await focusMinutesOf(date);
      // A rejected call becomes an answer with the reason 'error'. So writing is set back below,
      // and the unknown reason falls to the general 'failed' message.
      const written = await words()
        .generateArtNote(date, artNotePayload(day, { focusMinutes, name: quote?.name }))
        .catch(() => ({ ok: false, reason: 'error' }) as const);
      if (written.ok) {
        // Taken before the parent reloads: draft and saved words are then equal, so the new day's
        // note is accepted as it comes and not held off as a conflict with typing.
        draft.take(written.day.note ?? '');
        await onSaved();
      } else toast(t(AI_REASONS[written.reason] ?? 'constellation.aiNote.failed'), 'warning');
    }
    setWriting(false);
  }
  return (
    <Words
      label={t('constellation.noteLabel')}
      placeholder={t('constellation.notePlaceholder')}
      editLabel={t('constellation.editNote')}
      words={draft}
      long
      locked={writing}
    >
      {saved && <span role="status">{t('constellation.noteSaved')}</span>}
      {signedIn && !aiNoteAt && (draft.editing || writing) && (
        <Button look="bare" size="sm" busy={writing} onClick={letWrite}>
          {!writing && <Icon name="ai" size={14} />}
          {t(writing ? 'constellation.aiNote.writing' : 'constellation.aiNote.cta')}
        </Button>
      )}
    </Words>
  );
}

/**
 * Whole minutes of focus on that day, rounded: 90 seconds give 2. A failed read or a day without
 * an entry gives 0, so missing progress never stops the note.
 */
async function focusMinutesOf(date: Day): Promise<number> {
  const growth = await window.api.progression.getRaw().catch(() => null);
  return Math.round((growth?.days[date]?.focusSeconds ?? 0) / 60);
}

/**
 * Several reasons share one message, as 'off' and 'no-key' do. A reason that is not listed is no
 * error, as the caller has a general message for it.
 */
const AI_REASONS: Readonly<
  Record<string, `constellation.aiNote.${'quota' | 'spent' | 'ineligible' | 'signedOut' | 'aiOff' | 'busy'}`>
> = {
  quota: 'constellation.aiNote.quota',
  'note-spent': 'constellation.aiNote.spent',
  'note-ineligible': 'constellation.aiNote.ineligible',
  'not-signed-in': 'constellation.aiNote.signedOut',
  off: 'constellation.aiNote.aiOff',
  'no-key': 'constellation.aiNote.aiOff',
  busy: 'constellation.aiNote.busy',
  unavailable: 'constellation.aiNote.busy',
};

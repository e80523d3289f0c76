/*
 * Draws two small buttons beside a text of an AI, and inside its bubble the panel that one of them
 * opens. Which panel is open stands in the main store, so the buttons and the panel agree though
 * they are drawn in different places. The objection has a store of its own, which keeps its words
 * and its step while the bubble is off the screen. It goes from writing to sending, then to sent
 * or failed, and a failed one can be sent again.
 */
import { type ReactNode, useEffect } from 'react';
import { create } from 'zustand';
import { pageMode } from '../../start/mode';
import type { AiBubble, BubblePanel } from '../../store/bubbles';
import { handOverBubble } from '../../store/handover';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { announce } from '../kit/announce';
import { Button } from '../kit/Button';
import { Press, type PressProps } from '../kit/Press';
import { Remark } from '../kit/Remark';
import { useKeptFocus } from '../kit/useKeptFocus';

interface AsideProps extends PressProps {
  sign: '!' | '?';
  label: string;
  panel: BubblePanel;
  bubble: AiBubble;
}

/** Opens its panel, or closes it. The companion has no room for one: there it opens the window that has. */
function Aside({ sign, label, panel, bubble, ...rest }: AsideProps) {
  // One value serves both panels, so opening one closes the other.
  const open = useTovrin((state) => state.openBubblePanel === panel);
  const press = () =>
    pageMode() === 'companion'
      ? handOverBubble(bubble, panel)
      : useTovrin.setState({ openBubblePanel: open ? null : panel });
  return (
    <Press
      className={`aside is-${panel}`}
      tip={label}
      aria-label={label}
      aria-expanded={open}
      onClick={press}
      {...rest}
    >
      {sign}
    </Press>
  );
}

/** Stands beside a text of an AI: the user's way to object, and the reasons for the text. */
export function Written({ bubble, children }: { bubble: AiBubble; children: ReactNode }) {
  const t = useT();
  // This value and the step form the key for the focus. It changes, say, from "report sending" to
  // "report sent", just when the focused field or button leaves the page.
  const open = useTovrin((state) => state.openBubblePanel);
  const step = useObjection((state) => state.step);
  return (
    <div className="written" {...useKeptFocus(`${open} ${step}`)}>
      <div className="asides">
        <Aside sign="!" label={t('fun.reportTitle')} panel="report" bubble={bubble} data-next />
        {bubble.why && <Aside sign="?" label={t('fun.whyTitle')} panel="why" bubble={bubble} />}
      </div>
      {children}
    </div>
  );
}

/** The panel of it that is open. */
export function OpenPart({ bubble }: { bubble: AiBubble }) {
  const open = useTovrin((state) => state.openBubblePanel);
  if (open === 'report') return <Report bubble={bubble} />;
  // The open panel is stored apart from the bubble, so 'why' may be set for a card that has no
  // reasons. Then nothing is drawn.
  return open === 'why' && bubble.why ? <Told text={bubble.why} /> : null;
}

function Told({ text }: { text: string }) {
  useEffect(() => announce(text), [text]);
  return (
    <div className="more">
      <p className="why">{text}</p>
    </div>
  );
}

const MAX_LENGTH = 300;

interface Objection {
  /**
   * Compared by identity: an equal copy of the card counts as another one.
   */
  against: AiBubble | null;
  reason: string;
  step: 'writing' | 'sending' | 'failed' | 'sent';
}

const NO_OBJECTION: Objection = { against: null, reason: '', step: 'writing' };

/** The user's objection to a card outlasts a look at another tab. */
const useObjection = create<Objection>()(() => NO_OBJECTION);

function Report({ bubble }: { bubble: AiBubble }) {
  const t = useT();
  const known = useObjection();
  // An objection to another card is not shown here, but it stays in the store until something is
  // written against this one.
  const { reason, step } = known.against === bubble ? known : NO_OBJECTION;
  // Writes the whole objection, so the first change claims the store for this card. Typing after a
  // failure keeps the step 'failed', and with it the error and the retry label.
  const change = (changed: Partial<Objection>) => useObjection.setState({ against: bubble, reason, step, ...changed });

  async function send() {
    change({ step: 'sending' });
    const taken = await useTovrin.getState().reportFun(reason.trim());
    // The answer may come when the user is already writing against another card, whose step it
    // must not touch. Only the step is set, so after a failure the words are still there for the
    // next try.
    if (useObjection.getState().against === bubble) useObjection.setState({ step: taken ? 'sent' : 'failed' });
  }

  // The step outlives the panel, so opening it again for the same card shows the thanks and not a
  // new field.
  if (step === 'sent') return <Told text={t('fun.reportThanks')} />;
  const sending = step === 'sending';
  // 'sent' has returned above, so three labels cover the steps that are left.
  const sendLabel = ({ sending: 'fun.reportSending', failed: 'fun.reportRetry', writing: 'fun.reportSend' } as const)[
    step
  ];
  // The field is read-only while sending, so the words kept for a retry are those that were sent.
  // Cancelling closes the panel but keeps them.
  return (
    <div className="more">
      <textarea
        className="field"
        rows={2}
        maxLength={MAX_LENGTH}
        placeholder={t('fun.reportPlaceholder')}
        aria-label={t('fun.reportPlaceholder')}
        value={reason}
        readOnly={sending}
        onChange={({ target }) => change({ reason: target.value })}
        // biome-ignore lint/a11y/noAutofocus: the user has just asked to write here.
        autoFocus
      />
      {step === 'failed' && <Remark tone="wrong">{t('fun.reportError')}</Remark>}
      <div className="answers">
        <Button look="bare" onClick={() => useTovrin.setState({ openBubblePanel: null })}>
          {t('fun.reportCancel')}
        </Button>
        <Button look="main" busy={sending} onClick={send}>
          {t(sendLabel)}
        </Button>
      </div>
    </div>
  );
}

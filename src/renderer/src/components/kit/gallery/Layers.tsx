/*
 * Shows what lies above a page and what the program says by itself. Dialog and sheet appear twice:
 * drawn flat into the page as bare markup, and as the working components that the buttons open.
 * The notices do the same with toasts, which stand as fixed rows and can also be sent through
 * useToast. The samples run on fixed texts, and most of their handlers do nothing, so pressing
 * them changes little beyond what is open.
 */
import { useState } from 'react';
import { ApiErrorNotice } from '../ApiErrorNotice';
import { Banner } from '../Banner';
import { Button } from '../Button';
import { CloseButton } from '../CloseButton';
import { Icon } from '../Icon';
import { Question } from '../Question';
import { Sheet } from '../Sheet';
import { Stepper } from '../Stepper';
import { ToastRow } from '../ToastHost';
import { type ToastType, useToast } from '../toasts';
import { Part, say, slow } from './parts';

/**
 * Stands in where a piece asks for a handler but the sample has nothing to do. One shared function
 * also stays the same between renders.
 */
const nothing = () => {};

/**
 * The keys do three jobs: they name the buttons, they are the type of what can be asked, and they
 * choose the behaviour further down. A new entry therefore gets its button by itself, but is
 * neither red nor held until the conditions at the Question mention it. In "forced" the harmless
 * answer is yes, and the one that quits is no.
 */
const QUESTIONS = {
  plain: { title: 'Restore defaults?', body: "You can't undo this.", yes: 'Restore', no: 'Cancel' },
  danger: {
    title: 'Leave the group session?',
    body: "If you pause, you'll leave the shared session. You can resume your own timer, but it'll count as a solo focus.",
    yes: 'Pause & leave',
    no: 'Stay',
  },
  busy: {
    title: 'Cancel the other session?',
    body: "Your session on the other device will stop now. Any focus that hadn't credited yet is lost.",
    yes: 'Cancel and start here',
    no: 'Keep waiting',
  },
  forced: {
    title: 'Focus session is still running',
    body: "Closing Tovrin now cancels it, and the time won't be credited.",
    yes: 'Keep focusing',
    no: 'Quit anyway',
  },
} as const;

export function Layers() {
  // Null means that no question is open; otherwise this is the key of the one that is.
  const [asked, ask] = useState<keyof typeof QUESTIONS | null>(null);
  const [risen, rise] = useState(false);
  // The hook state may be null, and null has no texts to take apart. Falling back to "danger"
  // keeps this line from failing, and its words are not seen, because the Question is rendered
  // only when something is asked.
  const { title, body, yes, no } = QUESTIONS[asked ?? 'danger'];
  // The Sheet stays mounted and is told by its open prop, while the Question comes and goes with
  // asked. Only "busy" gets slow as its yes and is marked as holding; it shares the danger look
  // with "danger". Only "forced" has a handler of its own for no, and the other kinds pass
  // undefined there. Every kind ends through onClose, which sets asked back to null.
  return (
    <Part
      title="Dialog and sheet"
      about="A dialog asks; it says what happens, and its buttons repeat the verb. A sheet rises from the bottom for something quick."
    >
      <div className="stack">
        <div className="cols" style={{ gridTemplateColumns: '1fr 1fr' }}>
          <div className="over scrim">
            <div className="dialog">
              <header>
                <h2>{say(QUESTIONS.danger.title)}</h2>
                <CloseButton onClick={nothing} />
              </header>
              <p>{say(QUESTIONS.danger.body)}</p>
              <footer>
                <Button look="bare">{say('Stay')}</Button>
                <Button look="danger">{say('Pause & leave')}</Button>
              </footer>
            </div>
          </div>
          <div className="over low scrim">
            <div className="sheet">
              <button type="button" className="grab" aria-label="Close" />
              <div className="line" style={{ justifyContent: 'center', margin: '18px 0 14px' }}>
                <span>{say('Rested')}</span>
                <Stepper look="soft" value={15} min={1} max={90} onChange={nothing}>
                  <b className="font-semibold">15m</b>
                </Stepper>
                <Button look="main">{say('Log')}</Button>
              </div>
              <p className="cap" style={{ textAlign: 'center' }}>
                {say('A break is anything that refreshes you: a quick clip, some fresh air, a coffee or tea.')}
              </p>
            </div>
          </div>
        </div>
        <div className="line">
          {(Object.keys(QUESTIONS) as (keyof typeof QUESTIONS)[]).map((kind) => (
            <Button key={kind} size="sm" onClick={() => ask(kind)}>
              Ask: {kind}
            </Button>
          ))}
          <Button size="sm" onClick={() => rise(true)}>
            Sheet
          </Button>
        </div>
      </div>
      <Sheet open={risen} label="Sheet" onClose={() => rise(false)}>
        <p className="cap">{say(QUESTIONS.plain.body)}</p>
        <footer className="line" style={{ justifyContent: 'flex-end', marginTop: 12 }}>
          <Button look="main" onClick={() => rise(false)}>
            {say('Log')}
          </Button>
        </footer>
      </Sheet>
      {asked && (
        <Question
          title={say(title)}
          yes={say(yes)}
          no={say(no)}
          danger={asked === 'danger' || asked === 'busy'}
          holds={asked === 'busy'}
          onYes={asked === 'busy' ? slow : nothing}
          onNo={asked === 'forced' ? nothing : undefined}
          onClose={() => ask(null)}
        >
          {say(body)}
        </Question>
      )}
    </Part>
  );
}

/**
 * One banner is drawn for each tone. Only "update" names its dismiss button, with "Later"; the
 * others pass undefined.
 */
const TONES = ['update', 'reflect', 'neutral', 'danger'] as const;

/**
 * Each type may stand here only once, because it is the React key in both lists made from these
 * pairs. The type also serves as the name of the icon on the button, so it has to be one that Icon
 * knows.
 */
const TOASTS: readonly (readonly [ToastType, string])[] = [
  ['success', 'Added 3 steps · 1 tag reused'],
  ['info', 'Saved 12 min to Unsorted focus'],
  ['warning', 'Another signed-in device is mid-session.'],
  ['error', "Couldn't reach the AI. Try again later"],
];

export function Notices() {
  const toast = useToast();
  // Shared by the fixed rows and the live toasts, but not alike: among the rows only "info"
  // carries it, while each toast sent from a button does.
  const action = { label: say('Show'), onClick: nothing };
  return (
    <Part
      title="What the program says"
      about="Toasts and tips are dark in every theme: they belong to the window. A banner stays until it is answered."
    >
      <div className="stack">
        {TONES.map((tone) => (
          <Banner
            key={tone}
            pill
            tone={tone}
            title={say('Tovrin is ready to update.')}
            action={{ label: say('Update now'), onClick: nothing }}
            onDismiss={nothing}
            dismissLabel={tone === 'update' ? say('Later') : undefined}
          >
            {say('It takes a few seconds and keeps your timer.')}
          </Banner>
        ))}
        <div className="cols" style={{ gridTemplateColumns: '1fr 1fr', gap: 10 }}>
          <ApiErrorNotice error="HTTP500::" onRetry={nothing} />
          <ApiErrorNotice error="fetch failed" onRetry={nothing} />
        </div>
        <div className="cols" style={{ gridTemplateColumns: '1fr 1fr', gap: 10 }}>
          {TOASTS.map(([type, text], id) => (
            <ToastRow
              key={type}
              id={id}
              type={type}
              message={say(text)}
              action={type === 'info' ? action : undefined}
              onDismiss={nothing}
            />
          ))}
        </div>
        <div className="line">
          <span className="tip">{say('Look back at past days')}</span>
          <span className="cap">tooltip</span>
          <span className="badge">3</span>
          <span className="badge">9+</span>
          <span className="cap">counts</span>
          {['danger', 'success', 'warning'].map((color) => (
            <span key={color} className="dot" style={{ color: `var(--color-${color})` }} />
          ))}
          <span className="cap">dots</span>
          {TOASTS.map(([type, text]) => (
            <Button key={type} size="sm" onClick={() => toast(say(text), type, action)}>
              <Icon name={type} size={14} />
              {type}
            </Button>
          ))}
        </div>
      </div>
    </Part>
  );
}

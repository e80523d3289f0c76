/*
 * Shows either the running plan with a stop button or a form for a new one, depending on whether
 * the state passed in carries a plan. Starting and stopping both go through one setter, which
 * hands a request to the caller's `change`; nothing is switched over here, so the other view
 * appears only when a new state arrives through the props.
 */
import { type FormEvent, useId, useState } from 'react';
import type { StreamPlan } from '../../../../../shared/stream';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { NumberInput } from '../../kit/NumberInput';
import { SettingsGroup } from '../../kit/SettingsGroup';
import { useKeptFocus } from '../../kit/useKeptFocus';
import type { OverlayCardProps } from './OverlaySettings';

/** The blocks of the stream. They are only shown: the timer keeps the user's own lengths. */
export function PlanSettings({ state: status, busy, change }: OverlayCardProps) {
  const t = useT();
  const plan = status?.plan;
  // One path for both directions: three numbers start a plan, null ends it. The request is wrapped
  // in a function so that `change` decides when it is sent.
  const set = (plan: Parameters<typeof window.api.streamOverlay.setPlan>[0]) =>
    change(() => window.api.streamOverlay.setPlan(plan));
  return (
    <SettingsGroup title={t('streamPlan.title')} subtitle={t('streamPlan.body')}>
      <div className="stream-part" {...useKeptFocus(Boolean(plan))}>
        {plan ? <Now plan={plan} busy={busy} onStop={() => set(null)} /> : <Editor busy={busy} onStart={set} />}
      </div>
    </SettingsGroup>
  );
}

function Now({ plan, busy, onStop }: { plan: StreamPlan; busy: boolean; onStop: () => void }) {
  const t = useT();
  // `done` can already equal `blocks`, so the number shown is capped: with 4 of 4 done it stays at
  // block 4 instead of saying 5.
  const { blocks, done, focus, brk } = plan;
  return (
    <div className="stream-line">
      <span role="status">{t('streamPlan.now', { n: Math.min(done + 1, blocks), total: blocks, focus, brk })}</span>
      <Button busy={busy} data-next onClick={onStop}>
        {t('streamPlan.stop')}
      </Button>
    </div>
  );
}

const FIELDS = [
  { name: 'blocks', label: 'streamPlan.blocks', max: 24 },
  { name: 'focus', label: 'streamPlan.focus', max: 180 },
  { name: 'brk', label: 'streamPlan.break', max: 60 },
] as const;

interface EditorProps {
  busy: boolean;
  onStart: (plan: Pick<StreamPlan, 'blocks' | 'focus' | 'brk'>) => void;
}

function Editor({ busy, onStart }: EditorProps) {
  const t = useT();
  const id = useId();
  // Kept as text, so that a field can be empty while the user types. Starting a plan unmounts the
  // form, so after a stop these defaults are back.
  const [typed, setTyped] = useState({ blocks: '4', focus: '50', brk: '10' });
  const start = (event: FormEvent) => {
    event.preventDefault();
    // Enter in a field submits as well as the button does, so a request under way has to be
    // checked for here too.
    if (busy) return;
    onStart({ blocks: Number(typed.blocks), focus: Number(typed.focus), brk: Number(typed.brk) });
  };
  return (
    // The core says what a plan may be; a field that is out of bounds only shows it.
    <form className="stream-plan" noValidate onSubmit={start}>
      {FIELDS.map(({ name, label, max }) => {
        const count = Math.round(Number(typed[name]));
        // Written as a negation so that text which is no number is marked too: NaN fails both
        // comparisons. An empty field counts as 0 and is marked; 25 blocks are marked, 24 are not.
        const wrong = !(count >= 1 && count <= max);
        return (
          <label key={name} htmlFor={`${id}-${name}`}>
            {t(label)}
            <span className={`field ${wrong ? 'is-wrong' : ''}`}>
              <NumberInput
                id={`${id}-${name}`}
                className="num"
                min={1}
                max={max}
                value={typed[name]}
                aria-invalid={wrong || undefined}
                onChange={(count) => setTyped({ ...typed, [name]: count })}
              />
            </span>
          </label>
        );
      })}
      <Button type="submit" look="main" busy={busy} data-next>
        {t('streamPlan.start')}
      </Button>
    </form>
  );
}

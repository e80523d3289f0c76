/*
 * Asks for one task and, once its text isn't blank, for its plan: a duration picked by hand or
 * steps made by the AI. The task, the mode and the steps live in the flow that the parent passes
 * in; the parts here read it and write back through its functions, so a part can unmount without
 * losing them. Where the AI isn't eligible, the switch is hidden and the duration shows whatever
 * planMode says. Otherwise aiState picks what the AI part shows: an offer, a placeholder list,
 * editable steps or a message.
 */
import './firstTask.css';
import { useEffect, useRef } from 'react';
import { MAX_FOCUS_MINUTES, MIN_MINUTES } from '../../store/preferences';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { Press } from '../kit/Press';
import { Segment } from '../kit/Segment';
import { useKeptFocus } from '../kit/useKeptFocus';
import { readDuration } from './entries';
import { DURATIONS, type FirstTaskFlow, MAX_PLAN_STEPS } from './firstTask';
import { Heading } from './Heading';
import { InPlace } from './InPlace';
import { onEnter } from './onEnter';
import { PlanRow, StepStar } from './PlanRow';

interface FirstTaskProps {
  flow: FirstTaskFlow;
  /**
   * Run by Enter in the task field, except while the AI is loading. Blank text isn't checked for
   * here.
   */
  onFinish: () => void;
}

/** The one thing that the user wants to do today. */
export function FirstTask({ flow, onFinish }: FirstTaskProps) {
  const t = useT();
  const { task, planMode, aiState, aiEligible } = flow;
  // While the AI works on the task its text must not change. The field becomes read-only and not
  // disabled, since a disabled input couldn't hold the focus.
  const loading = aiState === 'loading';
  return (
    <>
      <Heading>{t('onboard.taskTitle')}</Heading>
      <p className="ask">{t('onboard.taskBody')}</p>
      <label className={`field big ${loading ? 'is-off' : ''}`}>
        <input
          // biome-ignore lint/a11y/noAutofocus: it is what this step is about.
          autoFocus
          aria-label={t('onboard.taskBody')}
          placeholder={t('onboard.taskPlaceholder')}
          value={task}
          readOnly={loading}
          aria-disabled={loading || undefined}
          onChange={({ target }) => flow.rename(target.value)}
          onKeyDown={onEnter(() => loading || onFinish())}
        />
      </label>
      {task.trim() && aiEligible && (
        <div className="how">
          <Segment
            value={planMode}
            options={[
              { value: 'manual', label: t('onboard.planManual') },
              { value: 'ai', label: t('onboard.planAi'), icon: 'ai' },
            ]}
            onChange={(planMode) => flow.change({ planMode })}
          />
        </div>
      )}
      {task.trim() && (!aiEligible || planMode === 'manual') && <Duration flow={flow} />}
      {task.trim() && aiEligible && planMode === 'ai' && <WithAi flow={flow} />}
    </>
  );
}

/**
 * Which bean is pressed follows from taskMinutes alone, so picking one releases the one before.
 * Zero stands for a user who is unsure.
 */
function Duration({ flow: { taskMinutes, change } }: { flow: FirstTaskFlow }) {
  const t = useT();
  // A value above 0 that equals no preset is custom: the editable bean is pressed, shows it and
  // begins its field with it. A typed value that equals a preset presses that preset instead, and
  // the custom field begins empty.
  const isCustom = taskMinutes > 0 && !DURATIONS.some((preset) => preset === taskMinutes);
  const inMinutes = (minutes: number) => t('unit.min', { n: minutes });
  return (
    <>
      <p className="lead-in">{t('onboard.taskDurationAsk')}</p>
      <div className="beans num">
        {DURATIONS.map((minutes) => (
          <Press
            key={minutes}
            className="bean"
            aria-pressed={taskMinutes === minutes}
            onClick={() => change({ taskMinutes: minutes })}
          >
            {inMinutes(minutes)}
          </Press>
        ))}
        <InPlace
          className="bean"
          aria-pressed={isCustom}
          value={isCustom ? taskMinutes : ''}
          label={t('onboard.taskDurationCustomPlaceholder')}
          within={[MIN_MINUTES, MAX_FOCUS_MINUTES]}
          onCommit={(text) => change({ taskMinutes: readDuration(text) })}
        >
          {isCustom ? inMinutes(taskMinutes) : t('onboard.taskDurationCustom')}
        </InPlace>
        <Press className="bean" aria-pressed={taskMinutes === 0} onClick={() => change({ taskMinutes: 0 })}>
          {t('onboard.taskDurationUnsure')}
        </Press>
      </div>
      <p className="side-note">{t('onboard.taskDurationNote')}</p>
    </>
  );
}

function WithAi({ flow }: { flow: FirstTaskFlow }) {
  const t = useT();
  const { aiState, aiReason, isUsedUp, breakDown } = flow;
  // The key changes with the state and with the number of steps, as from "loading 0" to "plan 4",
  // which is when the focused element may vanish. Editing a step's title leaves the key alone.
  const kept = useKeptFocus(`${aiState} ${flow.aiSubtasks.length}`);
  // Starts the same breakDown as the first offer. The atomic answer shows it only while tries are
  // left.
  const again = (
    <Button onClick={breakDown} data-next>
      {t('onboard.ai.retry')}
    </Button>
  );
  // The live region stays mounted while its content changes, so that screen readers report each
  // new state.
  return (
    <div className="with-ai" aria-live="polite" {...kept}>
      {aiState === 'idle' &&
        (isUsedUp ? (
          <p>{t('onboard.ai.limit')}</p>
        ) : (
          <Button size="lg" onClick={breakDown} data-next>
            <Icon name="ai" size={16} />
            {t('onboard.ai.breakDown')}
          </Button>
        ))}
      {aiState === 'loading' && <Thinking />}
      {aiState === 'plan' && <Steps flow={flow} />}
      {aiState === 'atomic' && (
        <>
          <p>{aiReason || t('onboard.ai.atomicGeneric')}</p>
          <p className="side-note">{t(isUsedUp ? 'onboard.ai.tryInApp' : 'onboard.ai.retryHint')}</p>
          {!isUsedUp && again}
        </>
      )}
      {aiState === 'quota' && <p>{t('onboard.ai.quota')}</p>}
      {aiState === 'error' && (
        <>
          <p>{t('onboard.ai.error')}</p>
          {again}
        </>
      )}
    </div>
  );
}

/** How wide the titles are that are still to come, in per cent. */
const COMING = [72, 88, 55, 80];

/**
 * The widths in COMING are also the keys, so no two may be equal. Screen readers skip the empty
 * list and get only the line of text under it.
 */
const Thinking = () => (
  <>
    <ul className="first-steps" aria-hidden="true">
      {COMING.map((width) => (
        <li key={width}>
          <StepStar />
          <i className="skeleton" style={{ width: `${width}%` }} />
          <i className="skeleton is-tag" />
          <i className="skeleton is-time" />
        </li>
      ))}
    </ul>
    <p className="muted">{useT()('onboard.ai.thinking')}</p>
  </>
);

/**
 * Rows are addressed by their index, for the key as for the callbacks, so after a removal the
 * later steps move up one row. A row shows only the first tag, and a change of tag replaces the
 * whole list with that one or with none.
 */
function Steps({ flow }: { flow: FirstTaskFlow }) {
  const t = useT();
  const { aiSubtasks, stepDraft, change, changeStep, removeStep, addStep } = flow;
  const list = useRef<HTMLUListElement>(null);
  const count = aiSubtasks.length;
  // Holds the count from the last run of the effect, to tell growth from removal. It begins with
  // the current count, so a plan that has just arrived doesn't scroll.
  const before = useRef(count);
  // From 3 steps to 4 the end of the list is brought into sight; from 4 to 3 only the count is
  // noted. The last child is the row for adding a step as long as there is room for one, and the
  // new step itself once MAX_PLAN_STEPS is reached.
  useEffect(() => {
    if (count > before.current) list.current?.lastElementChild?.scrollIntoView({ block: 'nearest' });
    before.current = count;
  }, [count]);
  // A step without minutes counts as 0, so 10, none and 25 make 35. A total of 0 hides the clock
  // and the sum.
  const total = aiSubtasks.reduce((sum, { minutes = 0 }) => sum + minutes, 0);
  return (
    <>
      {aiSubtasks.length > 0 ? (
        <div className="plan-sum num">
          <span>{t('onboard.ai.editHintTop')}</span>
          <b>
            {t('onboard.ai.planSummary', { n: aiSubtasks.length })}
            {total > 0 && (
              <>
                {' · '}
                <Icon name="clock_time" size={12} />
                {t('unit.min', { n: total })}
              </>
            )}
          </b>
        </div>
      ) : (
        <p>{t('onboard.ai.allRemoved')}</p>
      )}
      <ul ref={list} className="first-steps" tabIndex={-1} data-next>
        {aiSubtasks.map(({ title, minutes, tags }, at) => (
          <PlanRow
            // biome-ignore lint/suspicious/noArrayIndexKey: a step is its place, and keeps the focus while it changes.
            key={at}
            {...{ title, minutes }}
            tag={tags?.[0]}
            onTitle={(title) => changeStep(at, { title })}
            onMinutes={(minutes) => changeStep(at, { minutes })}
            onTag={(tag) => changeStep(at, { tags: tag ? [tag] : [] })}
            onDelete={() => removeStep(at)}
          />
        ))}
        {aiSubtasks.length < MAX_PLAN_STEPS && (
          <li className="one-more">
            <input
              aria-label={t('onboard.ai.addStep')}
              placeholder={t('onboard.ai.addStep')}
              value={stepDraft}
              onChange={({ target }) => change({ stepDraft: target.value })}
              onKeyDown={onEnter(addStep)}
            />
            <IconButton label={t('onboard.ai.addStep')} icon="add" disabled={!stepDraft.trim()} onClick={addStep} />
          </li>
        )}
      </ul>
    </>
  );
}

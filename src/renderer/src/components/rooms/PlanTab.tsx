/*
 * Lists the items planned for the room and lets the user add, move, tick off, time and remove
 * them. The store keeps the plan as a list of ids, which the tab looks up among the tasks before
 * it gives each row its item and place. Rows hold no copy of the data: they call store actions,
 * and the changed store renders them again.
 */
import { bankOf } from '../../store/bank';
import { useTovrin } from '../../store/index';
import { itemTitle } from '../../store/settlement';
import { findItem, type Item, isDone } from '../../store/taskList';
import { useT } from '../../useT';
import { AddField } from '../kit/AddField';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { MinutesCell } from '../kit/MinutesCell';
import { Tip } from '../kit/Tip';
import { useToast } from '../kit/toasts';

/** The plan for the room, in its order. An item that is ticked off is paid from unsorted focus. */
export function PlanTab() {
  const t = useT();
  const tasks = useTovrin((state) => state.tasks);
  const plan = useTovrin((state) => state.sessionTasks);
  // Rounded down inside the selector, so that this value causes a new render only when a whole
  // minute is gained or lost: 300 and 359 both give 5.
  const bank = useTovrin((state) => Math.floor(bankOf(state) / 60));
  // An id whose item is gone yields an empty array and drops out, so the places have no gaps.
  const items = plan.flatMap((id) => findItem(tasks, id) ?? []);
  // The first item that is not done, even if finished ones follow it. When all are done it is
  // undefined, and no row is marked.
  const now = items.find((item) => !isDone(item));
  return (
    <>
      <p className="plan-bank">
        <Icon name="unsorted_bank" size={16} />
        {t('focus.checklist.bank', { m: bank })}
      </p>
      <ol>
        {items.map((item, at) => (
          <PlanRow
            key={(item.chunk ?? item.task).id}
            item={item}
            place={at + 1}
            isFirst={at === 0}
            isLast={at === items.length - 1}
            isNow={item === now}
          />
        ))}
      </ol>
      <AddField
        placeholder={t('focus.checklist.addTask')}
        label={t('focus.checklist.addTask')}
        onAdd={useTovrin.getState().addSessionTask}
      />
    </>
  );
}

interface PlanRowProps {
  item: Item;
  /**
   * Counted from 1, among the items that were found.
   */
  place: number;
  /**
   * At either end one arrow is disabled, and a single item is both first and last.
   */
  isFirst: boolean;
  isLast: boolean;
  /** It is what the user works on now. */
  isNow: boolean;
}

function PlanRow({ item, place, isFirst, isLast, isNow }: PlanRowProps) {
  const t = useT();
  const toast = useToast();
  const { task, chunk } = item;
  // An item is a whole task or one chunk of it. For a chunk its own id and minutes count, and that
  // id is what the plan is moved and removed by.
  const { id, minutes } = chunk ?? task;
  const title = itemTitle(item);
  const done = isDone(item);
  // Read without subscribing, because only actions are taken from it; what the row shows comes in
  // through its props.
  const store = useTovrin.getState();
  const finish = () => {
    // A finished item cannot be unticked here. The box is controlled by the item, so a click that
    // changes nothing leaves the tick in place.
    if (done) return;
    // Any reason in the result brings the same warning. The box waits for the item in the store
    // and does not follow the click itself.
    const { reason } = store.completeSessionTask(task.id, chunk?.id);
    if (reason) toast(t('focus.checklist.insufficient'), 'warning');
  };
  return (
    <li className={`${done ? 'is-done' : ''} ${isNow ? 'is-now' : ''}`} aria-current={isNow ? 'step' : undefined}>
      <span className="place num">{place}</span>
      <span className="order">
        <IconButton
          label={t('focus.checklist.moveUp')}
          disabled={isFirst}
          onClick={() => store.moveSessionTask(id, -1)}
        >
          <Icon name="chevron_up" size={14} />
        </IconButton>
        <IconButton
          label={t('focus.checklist.moveDown')}
          disabled={isLast}
          onClick={() => store.moveSessionTask(id, 1)}
        >
          <Icon name="chevron_down" size={14} />
        </IconButton>
      </span>
      <Tip text={done ? undefined : t('focus.checklist.markDone')} className="grid flex-none">
        <input
          type="checkbox"
          className="check"
          aria-label={title}
          aria-description={done ? undefined : t('focus.checklist.markDone')}
          aria-readonly={done || undefined}
          checked={done}
          onChange={finish}
        />
      </Tip>
      <span className="what">
        {chunk && <small>{task.title} ›</small>}
        {title}
      </span>
      {done ? (
        <span className="minutes-cell num">{minutes ? t('unit.mShort', { n: minutes }) : ''}</span>
      ) : (
        <MinutesCell
          label={title}
          minutes={minutes}
          onChange={(next) =>
            chunk ? store.setChunkMinutes(task.id, chunk.id, next) : store.setTaskMinutes(task.id, next)
          }
        />
      )}
      {done ? (
        <span className="w-6 flex-none" />
      ) : (
        <IconButton label={t('focus.checklist.remove')} className="small" onClick={() => store.toggleSessionPick(id)}>
          <Icon name="close" size={14} />
        </IconButton>
      )}
    </li>
  );
}

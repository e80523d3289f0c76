import type { Day } from '../../../shared/days';
import { readTaskDocument } from '../../../shared/readTasks';
import { takeView } from './bank';
import { keep, readKept } from './kept';
import { oneAtATime } from './oneAtATime';
import type { Slice } from './slice';
import { findItem, joined } from './taskList';

export interface Rollover {
  /** The day that the list belongs to; null while the list could not be read. */
  currentDay: Day | null;
  /** Has the core turn the list to today, and takes the list over when its day is another than that of the page. */
  checkDayRollover(): Promise<void>;

  /** The day at whose begin tasks went into the history, until the user knows; null otherwise. */
  rolloverNoticeDay: Day | null;
  dismissRolloverNotice(): void;
  /** Dismisses it, and every later one on this device. */
  disableRolloverNotice(): void;
}

const NOTICE_DAY = 'tovrin.rolloverNoticeDay';
const NOTICE_OFF = 'tovrin.rolloverNotice.off';

export const rollover: Slice<Rollover> = (set, get, store) => {
  function setNoticeDay(rolloverNoticeDay: Day | null): void {
    keep(NOTICE_DAY, rolloverNoticeDay);
    set({ rolloverNoticeDay });
  }

  /** What else a new day brings, and the first look at the list. */
  async function beginDay(): Promise<void> {
    await get()
      .spawnDueTemplates()
      .catch(() => undefined);
    get().pushSchedule();
    get().markTodayLoaded();
  }

  /** False when the core has to be asked again. */
  async function turn(): Promise<boolean> {
    // The answer may take the list's place: the core has to know of everything in it.
    get().flushPendingPersist();
    const { tasks: before, hasRead, readList } = get();
    const wasRead = hasRead('tasks');
    const answer = await readList('tasks', window.api.tasks.rollover);
    const list = readTaskDocument(answer);
    const day = list.currentDay ?? null;
    if (answer.droppedTaskIds.length > 0 && readKept(NOTICE_OFF) === null) setNoticeDay(day);
    if (wasRead && day === get().currentDay) return true;
    // A change that was made meanwhile belongs to the day before, and has to be put away with it.
    if (wasRead && get().tasks !== before) return false;

    const { activeId, timer } = get();
    // What is here of a list that had not been read yet, the user has made since.
    const tasks = wasRead ? list.tasks : joined(list.tasks, get().tasks);
    // A focus that runs over midnight stays with its item, if that goes on too.
    const goesOn = timer?.kind === 'focus' && findItem(tasks, activeId) !== undefined;
    set({ tasks, currentDay: day, activeId: goesOn ? activeId : list.activeId });
    if (goesOn || tasks.length > list.tasks.length) get().schedulePersist();
    if (wasRead) {
      takeView(store, window.api.progression.get());
      if (get().syncOn)
        get()
          .syncNow()
          .catch(() => undefined);
    }
    void beginDay();
    return true;
  }

  return {
    currentDay: null,
    checkDayRollover: oneAtATime(async () => {
      while (!(await turn()));
    }),
    rolloverNoticeDay: readKept(NOTICE_DAY),
    dismissRolloverNotice: () => setNoticeDay(null),
    disableRolloverNotice() {
      keep(NOTICE_OFF, '1');
      setNoticeDay(null);
    },
  };
};

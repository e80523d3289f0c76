/*
 * Shows a list whose rows can be dragged, renamed, folded, sorted and deleted, also at a length of
 * 200 or 1000. One array in state holds the rows in the order shown, and each action replaces it
 * with a new one. Dragging goes through useOrder and deleting through useLeaving; both work with
 * ids and call back when the array is to change. Which rows are open is kept apart from the rows,
 * in a set of ids.
 */
import { useState } from 'react';
import { Button } from '../Button';
import { FoldCard } from '../FoldCard';
import { Grip } from '../Grip';
import { Icon } from '../Icon';
import { IconButton } from '../IconButton';
import { useLeaving } from '../useLeaving';
import { useOrder } from '../useOrder';
import { Part, say } from './parts';

interface Row {
  /**
   * Has to be unique within the list: the React key, the dragging, the fading and the open set all
   * find a row by it.
   */
  id: string;
  title: string;
  minutes: number;
  color?: string;
  done?: boolean;
}

/**
 * Both the first state and what "As before" returns to, so it must not be changed in place. The
 * helpers and handlers below copy instead.
 */
const ROWS: readonly Row[] = [
  { id: 'a', title: 'Biology, chapter 10', minutes: 75, color: '#38bdf8' },
  { id: 'b', title: 'Essay draft for Ms. Okafor', minutes: 45 },
  { id: 'c', title: 'Call Grandma', minutes: 15, color: '#f0abfc' },
  { id: 'd', title: 'Laundry and groceries', minutes: 30, color: '#a3e635' },
  { id: 'e', title: 'Morning run', minutes: 30, done: true },
  { id: 'f', title: 'Water the plants', minutes: 5, done: true, color: '#fbbf24' },
];

const many = (count: number): readonly Row[] =>
  Array.from({ length: count }, (_, at) => {
    // The remainder stays between 0 and 3, so only the first four rows are repeated, none of them
    // done. The cast holds as long as ROWS has at least four entries.
    const row = ROWS[at % 4] as Row;
    // The copy needs an id of its own, or the repeated rows would share one. For at = 6 the
    // remainder is 2, which gives the id "6" and the title "7. Call Grandma".
    return { ...row, id: String(at), title: `${at + 1}. ${row.title}` };
  });

const moved = (rows: readonly Row[], id: string, over: string): readonly Row[] => {
  // Taken from the list before the row is lifted out, so the row ends up in the very place of the
  // one it was moved over. In a, b, c, d, moving a over c gives 2 and then b, c, a, d; moving d
  // over b gives 1 and then a, d, b, c.
  const to = rows.findIndex((row) => row.id === over);
  const row = rows.find((row) => row.id === id);
  // An id that is not in the list gives back the same array, so React sees no change.
  return row ? rows.filter((other) => other !== row).toSpliced(to, 0, row) : rows;
};

export function Lists() {
  const [rows, setRows] = useState(ROWS);
  const [open, setOpen] = useState<ReadonlySet<string>>(new Set(['a']));
  const change = (id: string, changed: Partial<Row>) =>
    setRows((rows) => rows.map((row) => (row.id === id ? { ...row, ...changed } : row)));
  // The hook gets the ids in their present order, what to do when one is moved over another, and a
  // test for rows that are done. An id that is not found counts as not done. The updater form
  // makes each move start from the latest rows.
  const order = useOrder(
    rows.map(({ id }) => id),
    (id, over) => setRows((rows) => moved(rows, id, over)),
    (id) => Boolean(rows.find((row) => row.id === id)?.done),
  );
  // A row stays in the array while its id is in leaving, which gives it the class for fading. It
  // is taken out only when the hook calls back.
  const { leaving, leave } = useLeaving((id) => setRows((rows) => rows.filter((row) => row.id !== id)));
  // Adds the id and then drops every copy of it if it was open before. With a open, toggling a
  // leaves nothing, and toggling b leaves a and b. A new Set is needed, because React would not
  // notice a change inside the old one.
  const toggle = (id: string) => setOpen((open) => new Set([...open, id].filter((one) => one !== id || !open.has(id))));
  return (
    <Part
      title="Lists"
      about="Rows are dragged by their grips, or moved with the arrow keys on them. What is deleted fades, and the rest glides into its place."
    >
      <div className="stack">
        <ul className="rows">
          {rows.map(({ id, title, minutes, color, done }) => (
            <FoldCard
              key={id}
              ref={order.row(id)}
              title={say(title)}
              onRename={(title) => change(id, { title })}
              color={color}
              open={open.has(id)}
              onToggle={() => toggle(id)}
              done={done}
              className={leaving.has(id) ? 'is-leaving' : ''}
              lead={
                <>
                  <Grip {...order.grip} />
                  <input type="checkbox" className="check" defaultChecked={done} aria-label={title} />
                </>
              }
              end={
                <>
                  <span className="task-num">{minutes}m</span>
                  <IconButton label={say('Delete')} className="small" icon="delete" onClick={() => leave(id)} />
                </>
              }
            >
              <div className="steps">
                <div className="step">
                  <Grip />
                  <input type="checkbox" className="check" aria-label="Read" />
                  <span className="step-title cut">{say('Read pages 112–130')}</span>
                  <span className="task-num">25m</span>
                </div>
                <div className="step step-add">
                  <Icon name="add" size={14} />
                  <span>{say('add a step')}</span>
                </div>
              </div>
            </FoldCard>
          ))}
        </ul>
        <div className="line">
          <Button size="sm" onClick={() => setRows(ROWS)}>
            As before
          </Button>
          <Button size="sm" onClick={() => setRows((rows) => rows.toSorted((a, b) => a.minutes - b.minutes))}>
            Sort
          </Button>
          {[200, 1000].map((count) => (
            <Button key={count} size="sm" onClick={() => setRows(many(count))}>
              {count.toLocaleString('en')} rows
            </Button>
          ))}
        </div>
      </div>
    </Part>
  );
}

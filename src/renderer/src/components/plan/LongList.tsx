import { type ReactNode, useState } from 'react';
import { More } from '../kit/More';

interface LongListProps<Row> {
  rows: readonly Row[];
  className?: string;
  children: (row: Row) => ReactNode;
}

const AT_ONCE = 100;

/** A list that is only read, drawn as far as the user has come. A document can hold thousands of things to say. */
export function LongList<Row>({ rows, className, children }: LongListProps<Row>) {
  const [count, setCount] = useState(AT_ONCE);
  return (
    <ul className={className}>
      {rows.slice(0, count).map((row, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two rows may say the same, and they keep nothing.
        <li key={at}>{children(row)}</li>
      ))}
      {count < rows.length && (
        <li>
          <More key={count} onNear={() => setCount(count + AT_ONCE)} />
        </li>
      )}
    </ul>
  );
}

import { useState } from 'react';
import { TypedLine } from './TypedLine';

/**
 * The pet's line about the thing in its hand, where there is no place for a line under it: above its head. When the
 * line is over, it fades away.
 */
export function IdleLineBubble({ line }: { line: string }) {
  const [last, setLast] = useState(line);
  if (line && line !== last) setLast(line);
  return (
    last && (
      <div className={`idle-line ${line ? '' : 'is-leaving'}`}>
        <div className="bubble">
          <TypedLine line={last} />
        </div>
      </div>
    )
  );
}

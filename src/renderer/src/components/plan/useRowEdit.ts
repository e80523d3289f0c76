import { useRef } from 'react';
import type { PlanEdit } from '../../../../shared/plan/emit';

/** An edit often takes away the button that was pressed. The keyboard then stays at its row. */
export function useRowEdit(onEdit: (edit: PlanEdit) => void) {
  const row = useRef<HTMLLIElement>(null);
  const change = (edit: PlanEdit) => {
    onEdit(edit);
    requestAnimationFrame(() => {
      if (document.activeElement === document.body) row.current?.focus({ preventScroll: true });
    });
  };
  return { row, change };
}

import type { CSSProperties, MouseEvent, ReactNode, Ref } from 'react';
import { useMemo, useState } from 'react';
import { rowGrounds, washStyle } from '../../../../lib/color/wash';
import { usePalette } from '../../usePalette';
import { useT } from '../../useT';
import { Collapse } from './Collapse';
import { EditableText } from './EditableText';
import { Icon } from './Icon';
import { Press } from './Press';
import { RowGroundContext } from './rowGround';
import { Tip } from './Tip';

interface FoldCardProps {
  title: string;
  /** Without it the title cannot be changed. */
  onRename?: (title: string) => void;
  /** Washes the card, and everything on it takes inks that can be read there. */
  color?: string;
  open: boolean;
  /** Without it the card stays as it is. */
  onToggle?: () => void;
  /** Is over and steps back; it is still read. */
  done?: boolean;
  /** Is only shown, and cannot be changed. */
  locked?: boolean;
  /** Before the title: the grip, the box. */
  lead?: ReactNode;
  /** Right after it: badges. */
  badge?: ReactNode;
  /** At the end of the line: chips, then the columns of numbers, play and menu. */
  end?: ReactNode;
  className?: string;
  ref?: Ref<HTMLLIElement>;
  'data-todaytour'?: string;
  /** The part that unfolds below. It is drawn from the first opening on. */
  children: ReactNode;
}

/** Controls keep their own presses; every other place of the card folds it. */
const OWN_CLICKS = 'button, a, input, select, textarea, label, [contenteditable], [data-grip]';

/** A row that unfolds: a task, a recurring task, a task of a past day. */
export function FoldCard({
  title,
  onRename,
  color,
  open,
  onToggle,
  done,
  locked,
  lead,
  badge,
  end,
  className = '',
  ref,
  children,
  ...tour
}: FoldCardProps) {
  const t = useT();
  const palette = usePalette();
  const [seen, setSeen] = useState(open);
  if (open && !seen) setSeen(true);

  const grounds = useMemo(() => rowGrounds(color, palette), [color, palette]);
  const style = useMemo(() => {
    const { backgroundColor, ...inks } = washStyle(color, palette) ?? {};
    return { '--tint': color, '--ground': backgroundColor, ...inks } as CSSProperties;
  }, [color, palette]);
  const states = { 'is-tinted': color, 'is-open': open, 'is-done': done, 'is-locked': locked };
  const names = Object.entries(states).flatMap(([name, on]) => (on ? name : []));
  const click = ({ target, currentTarget }: MouseEvent<HTMLElement>) => {
    // A dialog of the card is drawn elsewhere, and its clicks arrive here too.
    if (!(target instanceof Element) || !currentTarget.contains(target) || target.closest(OWN_CLICKS)) return;
    onToggle?.();
  };
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the button before the title is there for the keyboard.
    <li ref={ref} className={['task', ...names, className].join(' ')} style={style} onClick={click} {...tour}>
      <RowGroundContext value={grounds}>
        <div className="task-line">
          {lead}
          <div className="task-title">
            <Press
              className="task-fold"
              tip={t(open ? 'tasks.collapse' : 'tasks.expand')}
              aria-label={title}
              aria-expanded={open}
              disabled={!onToggle}
              onClick={onToggle}
            >
              <Icon name="chevron_right" size={14} />
            </Press>
            {onRename ? (
              <EditableText value={title} onSave={onRename} className="cut" />
            ) : (
              <Tip text={title} className="cut">
                {title}
              </Tip>
            )}
            {badge}
          </div>
          {end}
        </div>
        <Collapse open={open}>{seen && <div className="task-body">{children}</div>}</Collapse>
      </RowGroundContext>
    </li>
  );
}

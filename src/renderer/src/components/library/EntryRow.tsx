/*
 * Draws one row of the tag or project list and passes presses on to the page that holds it. What
 * the row shows, including whether it is asked about or leaving, comes in as props; opening,
 * editing, asking and deleting go out as callbacks with the id. Archiving goes straight to the
 * store from here. Deleting takes two presses: the first sends the id to onAsk, the parent answers
 * by setting asked, and then the warning and its two buttons take the place of the usual ones.
 */
import { type CSSProperties, type MouseEvent, memo, type Ref, useId } from 'react';
import { DEFAULT_PROJECT_ID } from '../../../../shared/tags';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { type Labelled, NO_COLOR, projectLabel } from '../kit/labels';
import { Press } from '../kit/Press';
import { useTip } from '../kit/Tip';
import { useToast } from '../kit/toasts';
import { useKeptFocus } from '../kit/useKeptFocus';
import { CountBadge } from './CountBadge';
import type { LibraryName } from './uses';

interface EntryRowProps {
  ref: Ref<HTMLLIElement>;
  library: LibraryName;
  entry: Labelled;
  /** So many recurring tasks belong to it … */
  recurring: number;
  /** … and so many of the past, once those are read. */
  history: number | undefined;
  leaving: boolean;
  /** Whether it is to be deleted is still to be answered. */
  asked: boolean;
  /** Null for none. */
  onAsk: (id: string | null) => void;
  onOpen: (id: string) => void;
  onEdit: (id: string) => void;
  onDelete: (id: string) => void;
}

/**
 * Serves as a ref, so it gets the element when the warning is mounted and null when it goes.
 * Defined outside the component it stays the same function, so a later render does not scroll
 * again.
 */
const comeIntoView = (warning: Element | null) => warning?.scrollIntoView({ block: 'nearest' });

/** A tag or a project. It opens wherever no other button is pressed. */
export const EntryRow = memo(function EntryRow(props: EntryRowProps) {
  const { ref, library, entry, recurring, history, leaving, asked, onAsk, onOpen, onEdit, onDelete } = props;
  const { id, color, archived } = entry;
  const t = useT();
  // The library is compared too, as a tag might have the same id. The default project gets a badge
  // in place of the archive and delete buttons.
  const isDefault = library === 'projects' && id === DEFAULT_PROJECT_ID;
  // Marks the default project's row alone, so that the tour's selectors find one place.
  const tour = (place: string) => (isDefault ? { 'data-projtour': place } : {});
  const warning = useId();
  const toast = useToast();
  const openPage = t(`${library}.openPage`);
  const name = library === 'projects' ? projectLabel(t, entry) : entry.name;
  const archive = () => {
    // Read at the press, so that the row does not subscribe to the store for its actions.
    const { archiveProject, unarchiveProject } = useTovrin.getState();
    if (archived) unarchiveProject(id);
    else archiveProject(id);
    // archived is still the value from before the press, so it tells which way the project went. A
    // project without recurring tasks moves without a message.
    if (recurring > 0) toast(t(archived ? 'projects.unarchivedNote' : 'projects.archivedToast', { name }), 'info');
  };
  const { bind, card } = useTip(openPage);
  // A press on a button bubbles up to the row as well. Without the closest test, the name would
  // open the page twice and Delete would open it besides asking. The warning is the p: reading or
  // selecting it opens nothing.
  const press = ({ target }: MouseEvent) => target instanceof Element && !target.closest('button, p') && onOpen(id);
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: its name is a button for the keyboard.
    <li
      ref={ref}
      className={`entry ${archived ? 'is-past' : ''} ${leaving ? 'is-leaving' : ''}`}
      style={{ '--tint': color ?? NO_COLOR } as CSSProperties}
      onPointerEnter={bind.onPointerEnter}
      onClick={press}
      {...tour('default')}
    >
      {card}
      <span className="entry-paint">
        <Icon name="customize" size={16} className={color ? '' : 'opacity-40'} />
      </span>
      {/* A name may be blank. */}
      <Press className="entry-open cut" tip={openPage} aria-label={name || openPage} onClick={() => onOpen(id)}>
        {name}
      </Press>
      <CountBadge recurring={recurring} history={history ?? 0} ready={history !== undefined} {...tour('numbers')} />
      <IconButton icon="edit" label={t('filteredPage.editTip')} onClick={() => onEdit(id)} />
      <div className={`entry-end ${library === 'projects' ? 'is-double' : ''}`} {...useKeptFocus(asked)}>
        {isDefault && <small>{t('projects.defaultBadge')}</small>}
        {asked && (
          <>
            <Button look="danger" size="sm" aria-describedby={warning} onClick={() => onDelete(id)}>
              {t(`${library}.delete`)}
            </Button>
            <Button look="bare" size="sm" aria-describedby={warning} onClick={() => onAsk(null)} data-next>
              {t(`${library}.cancel`)}
            </Button>
          </>
        )}
        {!isDefault && !asked && (
          <>
            {library === 'projects' && (
              <IconButton
                icon={archived ? 'unarchive' : 'archive'}
                label={t(archived ? 'projects.unarchive' : 'projects.archive')}
                onClick={archive}
              />
            )}
            <IconButton icon="close" label={t(`${library}.delete`)} onClick={() => onAsk(id)} data-next />
          </>
        )}
      </div>
      {asked && (
        <p ref={comeIntoView} id={warning} className="entry-warning">
          {t(`${library}.info.p5`)}
        </p>
      )}
    </li>
  );
});

import type { ReactNode } from 'react';
import { useEffect, useState } from 'react';
import { alarmTime } from '../../../../../shared/alarms';
import type { Priority } from '../../../../../shared/tasks';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { ColorField } from '../../kit/ColorField';
import { formatLabel } from '../../kit/clockTime';
import { Icon } from '../../kit/Icon';
import type { IconName } from '../../kit/icons';
import { Menu, type MenuControl } from '../../kit/Menu';
import { NoColor } from '../../kit/NoColor';
import { PriorityBars } from '../../kit/PriorityBars';
import { PriorityOptions } from '../../kit/PriorityPicker';
import { Row } from '../../kit/Row';
import { SubHeader } from '../../kit/SubHeader';
import { AlarmPanel, type AlarmProps } from './AlarmPanel';
import { RenamePanel } from './RenamePanel';

type Panel = 'rename' | 'alarm' | 'priority' | 'color' | 'delete';

/** An action that is not given has no entry. */
interface TaskMenuProps extends AlarmProps {
  title: string;
  priority?: Priority;
  color?: string;
  isTomorrow?: boolean;
  /** Stands there, but the day is off. */
  moveBlocked?: boolean;
  addToTodayBlocked?: boolean;
  archiveBlocked?: boolean;
  archiveBlockedReason?: string;
  archived?: boolean;
  onRename: (title: string) => void;
  onPriority: (priority: Priority | undefined) => void;
  onColor: (color: string | undefined) => void;
  onAlarm?: (scheduledAt: string | null, preAlarm: boolean, duringFocus: boolean | undefined) => void;
  onRecurring?: () => void;
  /** In place of that, leads to the recurring task that it has already. */
  onTemplate?: () => void;
  onDuplicate?: () => void;
  onAddToToday?: () => void;
  onMove?: () => void;
  onArchive?: () => void;
  onDelete?: () => void;
}

const DANGER = 'var(--color-danger)';
const SET = 'var(--color-link)';

const sign = (name: IconName) => <Icon name={name} size={16} />;
const onward = <Icon name="chevron_right" size={14} />;

/** The actions for a task or a recurring task. */
export function TaskMenu(props: TaskMenuProps) {
  const { title, priority, color, onRename, onPriority, onColor, onAlarm, onDelete } = props;
  const t = useT();
  return (
    <Menu<Panel>
      label={t('today.taskMenu')}
      width={288}
      panels={{
        rename: ({ back }) => (
          <RenamePanel
            label={t('today.rename')}
            placeholder={t('today.renamePlaceholder')}
            title={title}
            onRename={onRename}
            back={back}
          />
        ),
        alarm: ({ back }) => onAlarm && <AlarmPanel {...props} onAlarm={onAlarm} back={back} />,
        priority: ({ back }) => (
          <>
            <SubHeader title={t('priority.set')} onBack={back} />
            <PriorityOptions
              priority={priority}
              onChange={(level) => {
                onPriority(level);
                back();
              }}
            />
          </>
        ),
        color: ({ back }) => (
          <>
            <SubHeader
              title={t('taskColor.set')}
              right={<NoColor chosen={!color} onChoose={() => onColor(undefined)} />}
              onBack={back}
            />
            <div className="p-1.5">
              <ColorField value={color} onChange={onColor} />
            </div>
          </>
        ),
        delete: ({ close, back }) => (
          <>
            <SubHeader title={t('today.delete')} onBack={back} />
            <p className="px-2.5 py-1.5">{t('today.deleteConfirm')}</p>
            <div className="flex flex-wrap justify-end gap-1.5 p-1.5">
              <Button look="bare" size="sm" onClick={back}>
                {t('common.cancel')}
              </Button>
              <Button
                look="danger"
                size="sm"
                onClick={() => {
                  close();
                  onDelete?.();
                }}
              >
                {t('today.delete')}
              </Button>
            </div>
          </>
        ),
      }}
    >
      {(menu) => <Entries {...props} {...menu} />}
    </Menu>
  );
}

function Entries({ show, close, ...props }: TaskMenuProps & MenuControl<Panel>) {
  const t = useT();
  const { priority, color, isTomorrow, archived, onAlarm, onRecurring, onDelete } = props;
  const alarm = alarmTime(props.scheduledAt);
  const act = (icon: IconName, label: string, run: (() => void) | undefined, blocked?: string | false): ReactNode =>
    run && (
      <Row
        icon={sign(icon)}
        label={label}
        disabled={blocked !== undefined && blocked !== false}
        title={blocked || undefined}
        onClick={() => {
          close();
          run();
        }}
      />
    );
  return (
    <>
      <Row icon={sign('edit')} label={t('today.rename')} right={onward} onClick={() => show('rename')} />
      <hr />
      {onAlarm && (
        <Row
          icon={<Icon name="clock_time" size={16} className={alarm && 'text-link'} />}
          label={t('alarm.title')}
          right={alarm ? <span className="num text-link">{formatLabel(alarm)}</span> : onward}
          onClick={() => show('alarm')}
        />
      )}
      <Row
        icon={<PriorityBars priority={priority} size={15} />}
        label={t('priority.set')}
        right={onward}
        onClick={() => show('priority')}
      />
      <Row
        icon={<Icon name="customize" size={16} style={{ color }} className={color ? '' : 'opacity-40'} />}
        label={t('taskColor.set')}
        right={onward}
        onClick={() => show('color')}
      />
      <hr />
      {onRecurring && <MakeRecurring onRecurring={onRecurring} onTemplate={props.onTemplate} close={close} />}
      {act('duplicate', t('today.duplicateTask'), props.onDuplicate)}
      {act(
        'today',
        t('templates.addTodayTitle'),
        props.onAddToToday,
        props.addToTodayBlocked && t('today.moveBlockedRest'),
      )}
      {isTomorrow
        ? act('back', t('tomorrow.moveToToday'), props.onMove, props.moveBlocked && t('today.moveBlockedRest'))
        : act('tomorrow', t('today.moveToTomorrow'), props.onMove, props.moveBlocked && t('tomorrow.moveBlockedRest'))}
      {act(
        archived ? 'unarchive' : 'archive',
        t(archived ? 'templates.unarchive' : 'templates.archive'),
        props.onArchive,
        props.archiveBlocked && (props.archiveBlockedReason ?? ''),
      )}
      {onDelete && (
        <>
          <hr />
          <Row
            icon={sign('delete')}
            label={t('today.delete')}
            tint={DANGER}
            right={onward}
            onClick={() => show('delete')}
          />
        </>
      )}
    </>
  );
}

/** As long as the user sees that it is done. */
const MADE_MS = 850;

interface MakeRecurringProps extends Pick<TaskMenuProps, 'onTemplate'> {
  onRecurring: () => void;
  close: () => void;
}

function MakeRecurring({ onRecurring, onTemplate, close }: MakeRecurringProps) {
  const t = useT();
  const [made, setMade] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: closing means the same at every drawing.
  useEffect(() => {
    if (!made) return;
    const timer = setTimeout(close, MADE_MS);
    return () => clearTimeout(timer);
  }, [made]);
  return (
    <Row
      icon={sign(made ? 'check' : 'recurring')}
      label={t(onTemplate && !made ? 'today.templatesTitle' : 'today.makeTemplate')}
      tint={made ? SET : undefined}
      onClick={() => {
        if (made) return;
        if (onTemplate) {
          close();
          onTemplate();
          return;
        }
        setMade(true);
        onRecurring();
      }}
    />
  );
}

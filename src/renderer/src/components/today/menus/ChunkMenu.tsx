import { useT } from '../../../useT';
import { Icon } from '../../kit/Icon';
import { Menu } from '../../kit/Menu';
import { Row } from '../../kit/Row';
import { RenamePanel } from './RenamePanel';

interface ChunkMenuProps {
  title: string;
  onRename: (title: string) => void;
  onDuplicate: () => void;
  onDelete: () => void;
}

/** The actions for a step. */
export function ChunkMenu({ title, onRename, onDuplicate, onDelete }: ChunkMenuProps) {
  const t = useT();
  return (
    <Menu
      label={t('today.stepMenu')}
      trigger={<Icon name="more" size={14} />}
      width={208}
      estHeight={180}
      panels={{
        rename: ({ back }) => (
          <RenamePanel
            label={t('today.renameStep')}
            placeholder={t('today.renameStepPlaceholder')}
            title={title}
            onRename={onRename}
            back={back}
          />
        ),
      }}
    >
      {({ close, show }) => {
        const closeThen = (act: () => void) => () => {
          close();
          act();
        };
        return (
          <>
            <Row icon={<Icon name="edit" size={16} />} label={t('today.rename')} onClick={() => show('rename')} />
            <Row
              icon={<Icon name="duplicate" size={16} />}
              label={t('today.duplicateStep')}
              onClick={closeThen(onDuplicate)}
            />
            <hr />
            <Row
              icon={<Icon name="delete" size={16} />}
              label={t('today.deleteStep')}
              tint="var(--color-danger)"
              onClick={closeThen(onDelete)}
            />
          </>
        );
      }}
    </Menu>
  );
}

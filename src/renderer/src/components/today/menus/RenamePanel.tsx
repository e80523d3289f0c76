import { type FormEvent, useState } from 'react';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { SubHeader } from '../../kit/SubHeader';

interface RenamePanelProps {
  label: string;
  placeholder: string;
  /** The name as it is. */
  title: string;
  /** Gets a name that is neither empty nor the old one. */
  onRename: (title: string) => void;
  back: () => void;
}

const begin = (field: HTMLInputElement | null) => {
  // Into view comes the whole panel, and not the field by itself.
  field?.focus({ preventScroll: true });
  field?.select();
};

export function RenamePanel({ label, placeholder, title, onRename, back }: RenamePanelProps) {
  const t = useT();
  const [draft, setDraft] = useState(title);
  const save = (event: FormEvent) => {
    event.preventDefault();
    const name = draft.trim();
    if (name && name !== title) onRename(name);
    back();
  };
  return (
    <form onSubmit={save}>
      <SubHeader title={label} onBack={back} />
      <div className="field m-1.5">
        <input
          ref={begin}
          maxLength={200}
          placeholder={placeholder}
          aria-label={placeholder}
          value={draft}
          onChange={({ target }) => setDraft(target.value)}
        />
      </div>
      <div className="flex flex-wrap justify-end gap-1.5 p-1.5">
        <Button look="bare" size="sm" onClick={back}>
          {t('common.cancel')}
        </Button>
        <Button type="submit" look="main" size="sm">
          {t('common.save')}
        </Button>
      </div>
    </form>
  );
}

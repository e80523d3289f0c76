import { useState } from 'react';
import type { GroupMode, Visibility } from '../../../store/others/group';
import { useRun } from '../useRun';

interface FoundingNeeds {
  /** Enters the group that the service answers with. */
  enter: (join: () => Promise<unknown>) => Promise<void>;
  onDone: () => void;
}

/** The name or code that is typed to found a group or to join one, the same in the dialog and on the page. */
export function useFounding({ enter, onDone }: FoundingNeeds) {
  const { run, busy, offline, said } = useRun({ fades: true });
  const [name, setName] = useState('');
  const [visibility, setVisibility] = useState<Visibility>('private');
  const [mode, setMode] = useState<GroupMode>('chill');
  const [code, setCode] = useState('');
  const { create, join } = window.api.groups;
  return {
    name,
    setName,
    visibility,
    setVisibility,
    mode,
    setMode,
    code,
    setCode,
    busy,
    offline,
    said,
    async found() {
      if (!name.trim()) return;
      if (!(await run(() => enter(() => create(name, { visibility, mode })), 'found'))) return;
      setName('');
      setVisibility('private');
      setMode('chill');
      onDone();
    },
    async join() {
      if (!code.trim()) return;
      if (!(await run(() => enter(() => join(code)), 'join'))) return;
      setCode('');
      onDone();
    },
  };
}

export type Founding = ReturnType<typeof useFounding>;

import { useEffect, useRef, useState } from 'react';
import { useOffline } from '../../store/reading';

/**
 * Something that the service has on or off for the user. `on` is undefined until it has said which. A press shows at
 * once, and the last one counts; when it could not be saved, `refused` says so and the service's state is back. `read`
 * and `save` stay the same functions.
 */
export function useServiceSwitch(read: () => Promise<boolean>, save: (on: boolean) => Promise<boolean>) {
  const [on, show] = useState<boolean>();
  const [refused, setRefused] = useState(false);
  const presses = useRef(0);
  /** The service's state, as far as it has told. */
  const known = useRef<boolean>(undefined);
  const offline = useOffline();
  // biome-ignore lint/correctness/useExhaustiveDependencies: once the service can be reached again, it may say.
  useEffect(() => {
    if (known.current !== undefined) return;
    read().then(
      (is) => {
        known.current ??= is;
        if (presses.current === 0) show(is);
      },
      () => undefined,
    );
  }, [read, offline]);
  async function change(wanted: boolean): Promise<void> {
    presses.current += 1;
    const press = presses.current;
    show(wanted);
    setRefused(false);
    let failed = false;
    try {
      known.current = await save(wanted);
    } catch {
      failed = true;
    }
    if (press !== presses.current) return;
    show(known.current);
    setRefused(failed);
  }
  return { on, refused, change };
}

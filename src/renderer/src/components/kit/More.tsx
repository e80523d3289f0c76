import { useEffect, useEffectEvent } from 'react';
import { useNear } from './useNear';

/** After the last that is drawn of a long list: asks for more as soon as the user comes near. Give it a new `key` each time. */
export function More({ onNear }: { onNear: () => void }) {
  const { near, ref } = useNear(false);
  const ask = useEffectEvent(onNear);
  useEffect(() => {
    if (near) ask();
  }, [near]);
  return <div ref={near ? undefined : ref} />;
}

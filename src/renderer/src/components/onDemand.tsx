import { type ComponentType, lazy, useState } from 'react';
import { firstFrame } from '../start/firstFrame';
import { useTovrin } from '../store/index';

/** Before they are there a screen would show keys, and a notice would keep them. */
async function allTexts(): Promise<void> {
  const { getState, subscribe } = useTovrin;
  if (!getState().t.isPartial) return;
  await new Promise<void>((resolve) => {
    const end = subscribe(({ t }) => {
      if (t.isPartial) return;
      end();
      resolve();
    });
  });
}

/**
 * A screen that is loaded when it is first shown, or ahead of that with `load`. Then it is there at once, where React
 * would hold back for a while whatever it has to wait for, however short the wait.
 */
export function onDemand<Props extends object>(fetch: () => Promise<ComponentType<Props>>) {
  let loaded: ComponentType<Props> | undefined;
  const load = async () => {
    await firstFrame();
    // They come first, so that what a screen brings itself still counts over them.
    const styles = import('../styles/screens.css');
    const screen = await fetch();
    await Promise.all([styles, allTexts()]);
    loaded = screen;
    return { default: loaded };
  };
  const Later = lazy(load);
  // biome-ignore lint/correctness/noComponentHookFactories: made once for each screen, while the script loads.
  function Screen(props: Props) {
    const [Loaded] = useState<ComponentType<Props>>(() => loaded ?? Later);
    return <Loaded {...props} />;
  }
  return Object.assign(Screen, { load });
}

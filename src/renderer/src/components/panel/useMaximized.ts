import { useEffect, useState } from 'react';

/** Whether the window fills the screen, as the core tells it. */
export function useMaximized(): boolean {
  const [maximized, setMaximized] = useState(false);
  useEffect(() => {
    const end = window.api.window.onMaximizedChange(setMaximized);
    window.api.window.isMaximized().then(setMaximized, () => undefined);
    return end;
  }, []);
  return maximized;
}

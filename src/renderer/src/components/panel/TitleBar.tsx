import { useEffect, useState } from 'react';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { WindowControls } from './WindowControls';

/** The window has no frame: this strip moves it, and carries the frame's buttons where the system draws none. */
export function TitleBar({ onPopOut }: { onPopOut: () => void }) {
  const t = useT();
  const mac = window.api.window.platform === 'darwin';
  const [maximized, setMaximized] = useState(false);
  useEffect(() => {
    const end = window.api.window.onMaximizedChange(setMaximized);
    window.api.window.isMaximized().then(setMaximized, () => undefined);
    return end;
  }, []);
  return (
    <header className="drag relative z-(--z-titlebar) flex h-(--titlebar-h) flex-none items-center justify-end px-2">
      <button
        type="button"
        className="icon-btn no-drag"
        aria-label={t('panel.popOut')}
        title={t('panel.popOut')}
        onClick={onPopOut}
      >
        <Icon name="pop_out" size={16} />
      </button>
      {!mac && <WindowControls maximized={maximized} label={t} />}
    </header>
  );
}

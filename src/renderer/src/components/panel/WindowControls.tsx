import type { ReactNode } from 'react';
import type { Translate } from '../../../../i18n/translate';
import { IconButton } from '../kit/IconButton';

interface WindowControlsProps {
  maximized: boolean;
  label: Translate;
}

/** The frameless window's own buttons, where the system draws none. */
export function WindowControls({ maximized, label }: WindowControlsProps) {
  const { minimize, maximizeToggle, close } = window.api.window;
  return (
    <div className="no-drag flex" data-window-controls>
      <Control label={label('panel.window.minimize')} onPress={minimize}>
        <path d="M0 5.5h10" />
      </Control>
      <Control label={label(maximized ? 'panel.window.restore' : 'panel.window.maximize')} onPress={maximizeToggle}>
        {maximized ? (
          <path d="M2.5 2.5v-1a1 1 0 0 1 1-1h5a1 1 0 0 1 1 1v5a1 1 0 0 1-1 1h-1M1.5 2.5h5a1 1 0 0 1 1 1v5a1 1 0 0 1-1 1h-5a1 1 0 0 1-1-1v-5a1 1 0 0 1 1-1z" />
        ) : (
          <rect x=".5" y=".5" width="9" height="9" rx="1.5" />
        )}
      </Control>
      <Control label={label('panel.window.close')} onPress={close} className="hover:bg-[#d93a4c] hover:text-snow">
        <path d="M.5.5l9 9M9.5.5l-9 9" />
      </Control>
    </div>
  );
}

interface ControlProps {
  label: string;
  onPress: () => void;
  className?: string;
  children: ReactNode;
}

const Control = ({ label, onPress, className, children }: ControlProps) => (
  <IconButton label={label} className={className} onClick={() => onPress()}>
    <svg width="10" height="10" fill="none" stroke="currentColor" aria-hidden="true">
      {children}
    </svg>
  </IconButton>
);

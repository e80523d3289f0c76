import { Suspense } from 'react';
import { useTovrin } from '../../store/index';
import { isLegalGateOpen } from '../../store/legalGate';
import type { PageKey } from '../../store/places';
import { isRestingToday } from '../../store/timeOff';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { onDemand } from '../onDemand';
import { useCalmMoment } from '../useCalmMoment';
import { OnAirPill } from './OnAirPill';
import { PanelMenu } from './PanelMenu';
import { useMaximized } from './useMaximized';
import { WindowControls } from './WindowControls';

const StrangerStartButton = onDemand(
  async () => (await import('../strangers/StrangerStartButton')).StrangerStartButton,
);

interface TitleBarProps {
  /** How the full page below it moves: its ground goes on behind the title bar. */
  anim: 'open' | 'close' | null;
  /** The page in front. */
  page: PageKey | undefined;
}

/** The window has no frame: this strip moves it, and carries the frame's buttons where the system draws none. */
export function TitleBar({ anim, page }: TitleBarProps) {
  const t = useT();
  const mac = window.api.window.platform === 'darwin';
  const glyph = mac ? 12 : 15;
  const maximized = useMaximized();
  const minimalist = useTovrin((state) => state.minimalist);
  const resting = useTovrin(isRestingToday);
  const calm = useCalmMoment();
  // First the terms: nothing leads past them.
  const held = useTovrin(isLegalGateOpen);
  return (
    <header
      className={`titlebar drag relative z-(--z-titlebar) flex h-(--titlebar-h) flex-none items-center ${anim ? 'is-covered' : ''} ${mac ? 'pr-3 pl-20' : 'pr-2 pl-3'}`}
    >
      {anim && <span className={`page-frost page-${anim}s -z-1 absolute inset-0`} />}
      <PanelMenu glyph={glyph} page={page} held={held} />
      <span className="flex-1" />
      <div className="island flex items-center">
        <OnAirPill />
        {!anim && (
          <>
            {/* The first in its row: it comes after the first frame, and moves nothing. */}
            {calm && (
              <Suspense>
                <StrangerStartButton className="no-drag" glyph={glyph} />
              </Suspense>
            )}
            {!resting && (
              <IconButton
                label={t('panel.minimalist')}
                className="no-drag"
                pressed={minimalist}
                disabled={held}
                onClick={() => useTovrin.getState().setMinimalist(!minimalist)}
              >
                <Icon name="fullscreen_exit" size={glyph} />
              </IconButton>
            )}
            <IconButton
              label={t('panel.popOut')}
              className="no-drag"
              disabled={held}
              onClick={() => void window.api.window.setMode('companion').catch(() => undefined)}
              data-tour="popout"
            >
              <Icon name="pop_out" size={glyph} />
            </IconButton>
          </>
        )}
        {!mac && (
          <div className="ml-2.5">
            <WindowControls maximized={maximized} label={t} />
          </div>
        )}
      </div>
    </header>
  );
}

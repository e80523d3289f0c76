import './styles/index.css';
import { installDefaultBlankGuard } from './start/blankGuard';
import { installRendererCrashReporting } from './start/crashReports';
import { followStore } from './start/followStore';
import { dropLostCaret } from './start/lostCaret';
import { pageMode } from './start/mode';
import { leaveOutTurns } from './start/noTurns';
import { signalStage } from './start/signals';
import { letPetRest, markUnseen } from './start/stillness';
import { applyTheme, cachedTheme } from './start/theme';
import { blockZoom } from './start/zoom';

/** Every window shows this page; its purpose stands in its address. */

installRendererCrashReporting();
leaveOutTurns();

const mode = pageMode();
// Loaded only now, so that a failure in all that the page draws with is reported too.
const drawing = mode === 'panel' || mode === 'companion' ? import('./start/draw') : undefined;

document.documentElement.dataset.mode = mode;
applyTheme(cachedTheme());
blockZoom();
dropLostCaret();

if (drawing) {
  void followStore();
  signalStage('script');
  installDefaultBlankGuard();
  markUnseen();
  letPetRest();
  void drawing.then(({ drawPage }) => drawPage());
} else if (mode === 'peticon') {
  void import('./start/drawPetIcon').then(({ drawPetIcon }) => drawPetIcon());
} else {
  void import('./player/player').then(({ startPlayer }) => startPlayer());
}

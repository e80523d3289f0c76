import './styles/index.css';
import { installDefaultBlankGuard } from './start/blankGuard';
import { installRendererCrashReporting } from './start/crashReports';
import { installFlagFont } from './start/flagFont';
import { followStore } from './start/followStore';
import { dropLostCaret } from './start/lostCaret';
import { pageMode } from './start/mode';
import { signalStage } from './start/signals';
import { letPetRest, markUnseen } from './start/stillness';
import { applyTheme, cachedTheme } from './start/theme';
import { blockZoom } from './start/zoom';

/** Every window shows this page; what it is for stands in its address. */

installRendererCrashReporting();
applyTheme(cachedTheme());
installFlagFont();
blockZoom();
dropLostCaret();

const mode = pageMode();
document.documentElement.dataset.mode = mode;

if (mode === 'panel' || mode === 'companion') {
  void followStore();
  signalStage('script');
  installDefaultBlankGuard();
  markUnseen();
  letPetRest();
  // Loaded only now, so that a failure in all that the page draws with is reported too.
  void import('./start/draw').then(({ drawPage }) => drawPage());
} else if (mode === 'peticon') {
  void import('./start/drawPetIcon').then(({ drawPetIcon }) => drawPetIcon());
}

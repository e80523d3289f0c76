import './overlay.css';
import { createRoot } from 'react-dom/client';
import { leaveOutTurns } from '../renderer/src/start/noTurns';
import { readAddress } from './address';
import { Overlay } from './Overlay';
import { followPicture } from './picture';

/**
 * The page that streaming software lays over a stream: the pet, the timer or the room, and nothing around them. The
 * core serves it and tells it all that it shows. It has no bridge, no store and nothing to press. It runs in the
 * browser of that software, which may be years old: its code and styles need nothing younger than Chromium 127.
 */

leaveOutTurns();
const { token, layout, scale } = readAddress(location.search);
document.documentElement.style.setProperty('--u', `${scale}px`);
const root = createRoot(document.getElementById('root') as HTMLElement);
followPicture(token, (picture) => {
  if (picture) document.documentElement.lang = picture.lang;
  root.render(picture && <Overlay picture={picture} layout={layout} />);
});

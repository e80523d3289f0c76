/*
 * Lays out the whole kit on one page, so that each piece can be looked at in its place. The
 * sections take no props: each keeps its own state, so nothing pressed in one passes through this
 * component to another. They appear in the order in which they are written. The ToastHost stands
 * once, after the last section, for the page as a whole.
 */
import { useClickOrigin } from '../clickOrigin';
import { ToastHost } from '../ToastHost';
import { About, Masks } from './About';
import { Badges } from './Badges';
import { Charts } from './Charts';
import { Choices } from './Choices';
import { Buttons, Controls, Fields } from './Controls';
import { Growth } from './Growth';
import { Layers, Notices } from './Layers';
import { Lists } from './Lists';
import { Colours, Icons, Type } from './Look';
import { Menus } from './Menus';
import { Moments } from './Moments';
import { Folding, Time } from './Motion';
import { Others, Profiles } from './Others';
import { Pages } from './Pages';
import { People } from './People';
import { Pickers } from './Pickers';
import { Ranges } from './Ranges';
import { Rows } from './Rows';
import { Settings } from './Settings';
import { Skies } from './Skies';
import { Stories } from './Stories';
import { Faces, Things } from './Things';
import { Village } from './Village';

export function Gallery() {
  // Called only for its effect, since nothing is taken from it. As a hook it has to run on each
  // render, before the return and outside any condition.
  useClickOrigin();
  return (
    <main className="board">
      <h1>The pieces</h1>
      <p className="lead">
        Every screen is built from these. What you press is round, what holds something has corners, and one thing on a
        screen is filled with the accent.
      </p>
      <Buttons />
      <Controls />
      <Fields />
      <Rows />
      <Settings />
      <Lists />
      <Menus />
      <Pickers />
      <Choices />
      <Ranges />
      <Pages />
      <About />
      <Layers />
      <Notices />
      <People />
      <Village />
      <Masks />
      <Time />
      <Folding />
      <Moments />
      <Stories />
      <Faces />
      <Things />
      <Badges />
      <Growth />
      <Charts />
      <Skies />
      <Others />
      <Profiles />
      <Type />
      <Colours />
      <Icons />
      <ToastHost />
    </main>
  );
}

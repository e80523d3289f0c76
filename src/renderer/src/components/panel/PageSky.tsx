import { Sky } from './Sky';

/** The sky behind the header of a page, down to the feet of the pet that stands there. It scrolls away with the page. */
export const PageSky = () => (
  <div className="page-sky">
    <Sky light={null} />
  </div>
);

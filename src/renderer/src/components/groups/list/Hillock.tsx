import { CardSky } from '../../pet/CardSky';

/** The user's pet on its hill, with places for those to come. */
export const Hillock = () => (
  <CardSky className="meeting groups-hill">
    {['is-left', 'is-right'].map((side) => (
      <svg key={side} className={`meeting-place ${side}`} viewBox="0 0 100 118" fill="none" aria-hidden>
        <path d="M50 3C77 3 97 33 97 66s-19 49-47 49S3 99 3 66 23 3 50 3z" />
      </svg>
    ))}
  </CardSky>
);

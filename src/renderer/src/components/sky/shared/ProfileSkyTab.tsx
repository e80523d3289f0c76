/*
 * Shows the skies on somebody's profile as a grid of small drawings that can be filtered by kind.
 * One request per user brings the raw answer, which is turned into tiles, filtered and cut to the
 * pages seen so far. The answer is stored with the user it belongs to, so one profile does not
 * show the skies of another while its own are being read. The drawings are made from plain
 * elements in a space of 0 to 100.
 */
import { useEffect, useMemo, useState } from 'react';
import type { Id } from '../../../../../shared/read';
import { useTovrin } from '../../../store/index';
import { scopeCurrent, settledTicket } from '../../../sync/scope';
import { useT } from '../../../useT';
import { Dropdown } from '../../kit/Dropdown';
import { More } from '../../kit/More';
import { useMask } from '../../kit/mask';
import { Skeleton } from '../../kit/Skeleton';
import { useLong } from '../../kit/useLong';
import { breath } from '../art/breath';
import { ArtSky } from '../art/frames';
import { paint } from '../art/paints';
import { thumbDrawing } from '../art/thumb';
import { type SkyKind, shortDate } from '../words';
import { type ProfileTile, profileTiles } from './profile';

interface ProfileSkyTabProps {
  userId: Id;
  name: string;
}

/**
 * Tiles shown at first, and added with each further step.
 */
const PAGE = 12;
/**
 * The order of the choices in the dropdown. The values are also the ends of text keys, so a new
 * one needs its text under profile.sky.filter.
 */
const FILTERS = ['all', 'solo', 'duo', 'group'] as const;

/** The skies that somebody shows on their profile: to be looked at. */
export function ProfileSkyTab({ userId, name }: ProfileSkyTabProps) {
  const t = useT();
  const mask = useMask();
  const zone = useTovrin((state) => state.tz);
  // No answer yet means that it is still loading; an answer whose skies are undefined means that
  // reading failed.
  const [answer, setAnswer] = useState<{ of: Id; skies?: unknown }>();
  const [kind, setKind] = useState<'all' | SkyKind>('all');
  const [visible, setVisible] = useState(PAGE);
  useEffect(() => {
    let gone = false;
    const read = async () => {
      // The ticket is compared again after the request, so an answer that belongs to an earlier
      // scope is not stored.
      const ticket = await settledTicket();
      // A failure becomes undefined instead of an error, so it is stored like an answer and ends
      // the loading state.
      const skies = await window.api.friends.skies(userId).catch(() => undefined);
      if (!gone && scopeCurrent(ticket)) setAnswer({ of: userId, skies });
    };
    void read();
    return () => {
      gone = true;
    };
  }, [userId]);
  // When userId changes, the old answer is still in state for a while. This test hides it at once,
  // without waiting for the new one.
  const current = answer?.of === userId ? answer : undefined;
  // Stands above the early returns because hooks must run in the same order at each render, so it
  // also has to take an answer that is not there yet.
  const tiles = useMemo(() => profileTiles(current?.skies, zone), [current, zone]);

  if (!current) return <ComingSkies />;
  // Tested ahead of the number of tiles, so that a failed reading is not told as a profile without
  // skies.
  if (current.skies === undefined) return <p className="text-muted">{t('profile.sky.failed')}</p>;
  // Nothing at all to show, so there is no filter either. When just the chosen kind has none, the
  // dropdown stays, so that another can be chosen.
  if (tiles.length === 0) return <p className="sky-none">{t('profile.sky.emptyAll', { name: mask(name) })}</p>;
  const shown = tiles.filter((tile) => kind === 'all' || tile.kind === kind);
  // More is keyed by the number shown, so each page gets a new one that can report again. With 30
  // tiles the steps are 12, 24 and 36, after which it is gone.
  return (
    <section className="profile-skies">
      <header>
        <Dropdown
          size="sm"
          value={kind}
          options={FILTERS.map((value) => ({ value, label: t(`profile.sky.filter.${value}`) }))}
          ariaLabel={t('constellation.gallery.kindLabel')}
          onChange={(value) => {
            setKind(value as typeof kind);
            // Another kind starts again at its first page; otherwise it would draw as many tiles
            // as had been unrolled for the last one.
            setVisible(PAGE);
          }}
        />
        <span className="num">{t('profile.sky.total', { n: shown.length })}</span>
      </header>
      {shown.length === 0 ? (
        <p className="sky-none">
          {t(kind === 'all' ? 'profile.sky.emptyAll' : `profile.sky.emptyNo.${kind}`, { name: mask(name) })}
        </p>
      ) : (
        <ul>
          {shown.slice(0, visible).map((tile) => (
            <SkyTile key={tile.key} tile={tile} />
          ))}
        </ul>
      )}
      {shown.length > visible && <More key={visible} onNear={() => setVisible(visible + PAGE)} />}
    </section>
  );
}

function SkyTile({ tile: { kind, at, name, found, art } }: { tile: ProfileTile }) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  // Stays empty when the tile has no time. The date is the heading of a sky without a name and
  // stands beside the name otherwise.
  const date = at && shortDate(at, lang);
  return (
    <li className={`night-tile ${found ? '' : 'is-lost'}`}>
      <ArtSky className="aspect-square">
        <SkyThumb art={art} label={name ?? date} />
        <span className={`sky-kind is-${kind}`}>{t(`profile.sky.kind.${kind}`)}</span>
      </ArtSky>
      <p>
        <b className="cut">{name ?? date}</b>
        {name && <span className="num">{date}</span>}
      </p>
    </li>
  );
}

/**
 * Length of one pulse of the glow. The delay of a star is brought within it by the remainder: a
 * phase of 10 gives 7.34, then 2.84, written as -2.84s. Being negative, it starts the star in the
 * middle of its pulse, so the stars are out of step from the first moment.
 */
const PULSE_SECONDS = 4.5;

/** A sky in small; nothing where there are no stars. */
function SkyThumb({ art, label }: { art: ProfileTile['art']; label: string }) {
  // Kept until the art changes, so that other renders do not work out the drawing again.
  const { stars, lines } = useMemo(() => thumbDrawing(art), [art]);
  if (stars.length === 0) return null;
  // Lines, glows and star points are three layers over the same coordinates: an x of 25 is 25%
  // from the left for a glow and 25 of the 100 units for a circle. They meet because the tile is
  // square. The label sits on the outer element, and the svg parts are hidden from screen readers.
  return (
    <span className="night-art" role="img" aria-label={label}>
      <svg viewBox="0 0 100 100" aria-hidden="true">
        {lines.map(({ key, ...line }) => (
          <line key={key} strokeLinecap="round" {...line} />
        ))}
      </svg>
      {stars.map(({ key, x, y, color, isKey, phase }) => (
        <i
          key={key}
          className="night-glow"
          style={
            {
              left: `${x}%`,
              top: `${y}%`,
              '--c': color,
              '--r': isKey ? 2.1 : 1.3,
              '--rest': isKey ? 0.28 : 0.18,
              animationDelay: `-${((phase * 0.734) % PULSE_SECONDS).toFixed(2)}s`,
              animationTimingFunction: breath(PULSE_SECONDS),
            } as React.CSSProperties
          }
        />
      ))}
      <svg viewBox="0 0 100 100" aria-hidden="true">
        {stars.map(({ key, x, y, color, isKey }) => (
          <circle
            key={key}
            cx={x}
            cy={y}
            r={isKey ? 1.05 : 0.62}
            fill={paint('star', color)}
            opacity={isKey ? 1 : 0.75}
          />
        ))}
      </svg>
    </span>
  );
}

function ComingSkies() {
  const t = useT();
  // The grey tiles wait for this, while the loading status is announced from the start.
  const long = useLong();
  return (
    <section className="profile-skies" role="status" aria-busy aria-label={t('common.loading')}>
      {long && (
        <>
          <header>
            <Skeleton className="h-7 w-36" />
            <Skeleton className="h-4 w-28" rounded={4} />
          </header>
          <ul>
            {Array.from({ length: 6 }, (_, nth) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: they are all alike.
              <li key={nth}>
                <Skeleton className="aspect-square" rounded={16} />
                <Skeleton className="mt-2 h-3 w-2/3" rounded={4} />
              </li>
            ))}
          </ul>
        </>
      )}
    </section>
  );
}

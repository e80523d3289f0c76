/*
 * Shows a group's finished skies as a wall of tiles and opens a chosen one inside the same dialog.
 * The picked sky decides between wall and sky; the body loads the full sky and hands it up, so
 * that the heading beside it can use it. Going back, or closing from an open sky, tells the parent
 * to read the list again. Tiles make their drawings when they come near, and only the user's own
 * skies can be opened.
 */
import { useState } from 'react';
import { today } from '../../../../../shared/days';
import { useTovrin } from '../../../store/index';
import type { SharedSky } from '../../../store/others/sharedSky';
import { useT } from '../../../useT';
import { BackChevron } from '../../kit/BackChevron';
import { BackStep } from '../../kit/backHandler';
import { CloseButton } from '../../kit/CloseButton';
import { useMask } from '../../kit/mask';
import { OriginDialog } from '../../kit/OriginDialog';
import { Press } from '../../kit/Press';
import { TabSwitch } from '../../kit/TabSwitch';
import { Tip } from '../../kit/Tip';
import { useNear } from '../../kit/useNear';
import { ConstellationArt } from '../art/ConstellationArt';
import { ArtSky, DarkSky } from '../art/frames';
import { tileDate } from '../gallery/tiles';
import { makersText, sharedTitle, shortDate } from '../words';
import { coopSkyDay } from './drawn';
import { SharedSkyBody, SharedSkyHeading } from './SharedSkyView';

interface MuseumProps {
  skies: readonly SharedSky[];
  groupName: string;
  /** A sky was looked at: it may have another name now. */
  onLookedAt: () => void;
  onClose: () => void;
}

/** The skies that a group has filled, on a wall; each opens in its place. */
export function Museum({ skies, groupName, onLookedAt, onClose }: MuseumProps) {
  const t = useT();
  const title = t('coop.group.museum');
  // The sky as the wall knew it. It serves the heading as a hint while the full one is being
  // loaded.
  const [picked, pick] = useState<SharedSky>();
  // Filled by the body through onLoaded. It is cleared on the way back, so that the next sky does
  // not open under the heading of the last.
  const [detail, setDetail] = useState<SharedSky>();
  /** Where the keyboard goes on. */
  const [left, leave] = useState<number>();
  // Remembers which tile was open, so that the wall, when drawn again, gives that tile the focus.
  // Without this, someone on the keyboard would have to start over from the top.
  const back = () => {
    leave(picked?.id);
    pick(undefined);
    setDetail(undefined);
    onLookedAt();
  };
  return (
    <OriginDialog
      onClose={() => {
        // Closing from an open sky does not pass through `back`, so the list is refreshed here as
        // well. From the wall there is nothing to report, as `back` has already done it.
        if (picked) onLookedAt();
        onClose();
      }}
      ariaLabel={title}
      className={`museum ${picked ? 'is-open' : ''}`}
    >
      {(close) => (
        <>
          <BackStep active={picked !== undefined} onBack={back} />
          {picked ? (
            <SharedSkyHeading
              challengeId={picked.id}
              detail={detail}
              hint={picked}
              groupName={groupName}
              leading={<BackChevron autoFocus title={title} onClick={back} />}
              trailing={<CloseButton onClick={close} />}
            />
          ) : (
            <header>
              <h2>{title}</h2>
              <CloseButton onClick={close} />
            </header>
          )}
          <TabSwitch activeKey={picked ? 'sky' : 'wall'} order={['wall', 'sky']} className="museum-pane">
            {picked ? (
              <SharedSkyBody challengeId={picked.id} when={picked.finishedAt} onLoaded={setDetail} />
            ) : skies.length > 0 ? (
              <ul>
                {skies.map((sky, nth) => (
                  <Tile key={sky.id} sky={sky} first={nth < 6} left={sky.id === left} onOpen={() => pick(sky)} />
                ))}
              </ul>
            ) : (
              <p className="text-muted">{t('coop.group.historyEmpty')}</p>
            )}
          </TabSwitch>
        </>
      )}
    </OriginDialog>
  );
}

interface TileProps {
  sky: SharedSky;
  /** It can be seen at once. */
  first: boolean;
  /** The user comes back from it. */
  left: boolean;
  onOpen: () => void;
}

function Tile({ sky, first, left, onOpen }: TileProps) {
  const t = useT();
  const mask = useMask();
  const lang = useTovrin((state) => state.lang);
  const zone = useTovrin((state) => state.tz);
  // The first six tiles count as near from the start; the others wait for useNear to see the list
  // item. Once near, the item gives up its ref.
  const { near, ref } = useNear(first);
  // May be missing: then the date becomes the heading and is not repeated beside it.
  const title = sharedTitle(sky);
  const date = shortDate(tileDate(sky, zone), lang);
  // A sky without a signature gives no names and 0 hidden makers, so the texts below need no test
  // of their own.
  const { names = [], hidden = 0 } = sky.signature ?? {};
  const makers = makersText(t, names.map(mask), hidden);
  // Worked out only when the tile is near, which spares the work for tiles far down a long wall.
  // Null has two meanings, told apart by `near`: a far tile stays empty, and a near one whose day
  // cannot be drawn gets the dark sky.
  const day = near ? coopSkyDay(sky, today(zone)) : null;
  const notYours = t('coop.group.notYours');
  // A sky that is not the user's has no press area. It gets a tip instead, and the same words for
  // screen readers.
  return (
    <li ref={near ? undefined : ref} className={`night-tile ${sky.mine ? '' : 'is-passed'}`}>
      <Tip text={sky.mine ? undefined : notYours} className="block">
        <ArtSky className="aspect-4/3">{day ? <ConstellationArt day={day} /> : near && <DarkSky />}</ArtSky>
      </Tip>
      <p>
        <b className="cut">{title ?? date}</b>
        {title && <span className="num">{date}</span>}
      </p>
      {makers && <small className="cut">{makers}</small>}
      {sky.mine ? (
        <Press
          className="opens"
          autoFocus={left}
          tip={makers}
          aria-label={[title, date, makers].filter(Boolean).join(', ')}
          onClick={onOpen}
        />
      ) : (
        <span className="sr-only">{notYours}</span>
      )}
    </li>
  );
}

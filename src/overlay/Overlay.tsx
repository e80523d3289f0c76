import type { OverlayLayout } from '../shared/stream';
import { clockText, useSecondsLeft } from './clock';
import { moodOf, Pet } from './Pet';
import type { Picture } from './picture';
import { Clock, lineOf, Track } from './pieces';
import { Room } from './Room';

/** All layouts begin at the page's upper left corner; the streamer gives the page its size and place. */
export function Overlay({ picture, layout }: { picture: Picture; layout: OverlayLayout }) {
  const { kind, labels, look, party, members } = picture;
  const mood = party ? 'celebrating' : moodOf(kind);
  return (
    <div className="ov" data-kind={kind} data-layout={layout}>
      {layout === 'pet' ? (
        <Pet look={look} mood={mood} />
      ) : layout === 'bar' ? (
        kind && <Bar picture={picture} />
      ) : layout === 'group' && members.length > 0 ? (
        <Room picture={picture} />
      ) : (
        <div className="ov-timer">
          <Pet look={look} mood={mood} />
          <TimerText picture={picture} room={layout === 'group' ? labels.room : null} />
        </div>
      )}
    </div>
  );
}

function TimerText({ picture, room }: { picture: Picture; room: string | null }) {
  const line = lineOf(picture);
  if (!picture.kind && !line && !room) return null;
  return (
    <div className="ov-ground ov-words">
      {picture.kind && <Clock picture={picture} />}
      {line && <span className="ov-line">{line}</span>}
      {room && <span className="ov-name">{room}</span>}
    </div>
  );
}

function Bar({ picture }: { picture: Picture }) {
  const left = useSecondsLeft(picture);
  return (
    <div className="ov-ground ov-bar">
      <p>
        <span className="ov-line">{lineOf(picture)}</span>
        <span>{clockText(left)}</span>
      </p>
      <Track share={picture.total > 0 ? 1 - left / picture.total : 0} />
    </div>
  );
}

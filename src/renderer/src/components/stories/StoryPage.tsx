/*
 * Opens a story by its id and plays it in a shell over the panel. `StoryPage` works out which
 * request is being played, `useStory` fetches the document, and `Playing` turns it into slides for
 * the player and records how far the user got. The store is told that a story is open only while
 * this page is in front.
 */
import { useContext, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import type { StoryDoc } from '../../../../shared/stories/document';
import { readSlides } from '../../../../shared/stories/slides';
import { storyById } from '../../store/archive/archive';
import { useTovrin } from '../../store/index';
import type { TargetOf } from '../../store/places';
import { ModalShell, PageAnimContext } from '../kit/ModalShell';
import { useModalGuard } from '../kit/useModalGuard';
import type { PageProps } from '../panel/ways';
import { StoryPlayer } from './StoryPlayer';
import './stories.css';

/** Plays one story, over the whole panel. */
export function StoryPage({ onClose, scrollTo }: PageProps<TargetOf<'story'>>) {
  const { anim, below = false, asked } = useContext(PageAnimContext);
  const front = !below && anim !== 'close';
  useModalGuard(front);
  useEffect(() => {
    if (!front) return;
    const { setStoryOpen } = useTovrin.getState();
    setStoryOpen(true);
    return () => setStoryOpen(false);
  }, [front]);

  // Each time that it is asked for, it plays anew; not when it is told how it will be found again.
  const turn = useRef({ asked, at: scrollTo, n: 0 });
  // Set while rendering, so that the new `n` is already in the key below and `Playing` starts
  // afresh, even for the same story. A new `scrollTo` alone changes nothing, and a page that is
  // covered waits until it is in front.
  if (front && turn.current.asked !== asked) turn.current = { asked, at: scrollTo, n: turn.current.n + 1 };
  const { at, n } = turn.current;
  const doc = useStory(at?.id, onClose);
  return (
    <ModalShell bg="bg-canvas" bleed still>
      {doc && (
        <Playing
          key={`${doc.id} ${n}`}
          doc={doc}
          startAt={at?.slide ?? 0}
          front={front}
          leaving={anim === 'close'}
          onClose={onClose}
        />
      )}
    </ModalShell>
  );
}

/** One that is not there any more closes the page. */
function useStory(id: string | undefined, onMissing: () => void): StoryDoc | undefined {
  const [story, setStory] = useState<StoryDoc>();
  // Calls the newest `onMissing` without making it a dependency; a new function from the parent
  // does not fetch the story again.
  const miss = useEffectEvent(onMissing);
  useEffect(() => {
    // An answer for an earlier id, or after the page has gone, must neither replace the story nor
    // close the page.
    let late = false;
    const found = id === undefined ? Promise.resolve(undefined) : storyById(id).catch(() => undefined);
    void found.then((doc) => {
      if (late) return;
      setStory(doc);
      if (!doc) miss();
    });
    return () => {
      late = true;
    };
  }, [id]);
  // While another id is being fetched, the story before it is not shown.
  return story?.id === id ? story : undefined;
}

interface PlayingProps {
  doc: StoryDoc;
  startAt: number;
  front: boolean;
  leaving: boolean;
  onClose: () => void;
}

function Playing({ doc, ...player }: PlayingProps) {
  const slides = useMemo(() => readSlides(doc), [doc]);
  const { markStorySeen } = useTovrin.getState();
  // Counts as skipped from the start, so leaving at whatever point needs no further record;
  // completing it is reported on its own.
  useEffect(() => markStorySeen(doc.id, 'skipped'), [doc, markStorySeen]);
  return <StoryPlayer {...player} id={doc.id} slides={slides} onComplete={() => markStorySeen(doc.id, 'completed')} />;
}

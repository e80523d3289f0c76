/*
 * Offers a button for each story and plays the chosen one over the whole window. The documents are
 * turned into slides once, on import; pressing a button puts the ready entry into state, and
 * closing clears it, which removes the player.
 */
import { useState } from 'react';
import { FIGURES, type StoryDoc } from '../../../../../shared/stories/document';
import { readSlides } from '../../../../../shared/stories/slides';
import { DEMO, STORIES } from '../../../store/archive/builtIn';
import { StoryPlayer } from '../../stories/StoryPlayer';
import { Button } from '../Button';
import { Part, say } from './parts';
import '../../stories/stories.css';

/**
 * One slide for each kind of figure, with its name below, so a kind added to `FIGURES` turns up
 * here by itself.
 */
const PICTURES: StoryDoc = {
  schema: 1,
  source: 'local',
  id: 'pictures',
  kind: 'custom',
  title: { text: 'Every picture' },
  slides: FIGURES.map((kind) => ({
    id: kind,
    background: { kind: 'pattern', motions: ['drifting-clouds'] },
    elements: [
      { type: 'figure', kind, w: 0.84, at: { x: 0.5, y: 0.12, anchor: 'top' } },
      { type: 'text', variant: 'title', copy: { text: say(kind) }, at: { x: 0.5, y: 0.8 } },
    ],
  })),
};
/**
 * The set drops a document that is listed twice, but compares objects and not ids. Ids must differ
 * as well, since they are the buttons' keys.
 */
const ALL = [...new Set([...STORIES, DEMO, PICTURES])].map((story) => ({ id: story.id, slides: readSlides(story) }));

export function Stories() {
  const [played, setPlayed] = useState<(typeof ALL)[number]>();
  const close = () => setPlayed(undefined);
  return (
    <Part
      title="Stories"
      about="Slides fill the window and turn by themselves. A press at the right goes on, one at the left goes back, a long one holds."
    >
      <div className="line">
        {ALL.map((story) => (
          <Button key={story.id} size="sm" onClick={() => setPlayed(story)}>
            {story.id}
          </Button>
        ))}
      </div>
      {played && (
        <div className="fixed inset-0 z-(--z-dialog) flex bg-canvas">
          <StoryPlayer {...played} startAt={0} front leaving={false} onClose={close} onComplete={() => {}} />
        </div>
      )}
    </Part>
  );
}

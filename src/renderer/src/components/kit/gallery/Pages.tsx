/*
 * Puts page-sized pieces of the kit into small boxes that stand in for the window, side by side in
 * two columns. One page lists closed cards under a sticky header, one consists of loading
 * placeholders, and the last box holds the retry piece. No state is kept here: going back does
 * nothing, and a retry simply resolves after a second.
 */
import type { CSSProperties } from 'react';
import { FoldCard } from '../FoldCard';
import { InfoButton } from '../InfoButton';
import { ModalShell } from '../ModalShell';
import { NotRead } from '../NotRead';
import { SkeletonGrid, SkeletonImage, SkeletonRows } from '../Skeleton';
import { Part, say } from './parts';

const nothing = () => {};
/**
 * Counts from one: index 0 gives "1 March" and index 11 gives "12 March". The untouched text is
 * also the React key, so it has to stay unique.
 */
const DAYS = Array.from({ length: 12 }, (_, at) => `${at + 1} March`);

/**
 * The title bar height is set to zero for what is inside, since the box has no title bar. A given
 * `className` replaces the default height, so it must bring its own.
 */
export const Frame = ({ children, className = 'h-80' }: { children: React.ReactNode; className?: string }) => (
  <div
    className={`relative overflow-hidden rounded-lg border border-line ${className}`}
    style={{ '--titlebar-h': '0px' } as CSSProperties}
  >
    {children}
  </div>
);

export const Pages = () => (
  <Part
    title="Full pages"
    about="The ground stays while the content moves. The header goes while the user reads on, and comes back with a look up."
  >
    <div className="cols" style={{ gridTemplateColumns: '1fr 1fr' }}>
      <Frame>
        <ModalShell stickyHeader onBack={nothing}>
          <div className="page-head">
            <h1>{say('History')}</h1>
            <InfoButton label={say('About History')} title={say('History')} paragraphs={[say('A quiet record.')]} />
          </div>
          <ul className="rows">
            {DAYS.map((day) => (
              <FoldCard key={day} title={say(day)} open={false}>
                {null}
              </FoldCard>
            ))}
          </ul>
        </ModalShell>
      </Frame>
      <Frame>
        <ModalShell onBack={nothing}>
          <div className="page-head">
            <h1>{say('Gallery')}</h1>
          </div>
          <div className="stack">
            <SkeletonRows count={2} height={44} />
            <SkeletonGrid count={4} />
            <SkeletonImage src={undefined} className="h-20" />
          </div>
        </ModalShell>
      </Frame>
      <Frame className="h-52">
        <NotRead onRetry={() => new Promise((done) => setTimeout(done, 1000))} />
      </Frame>
    </div>
  </Part>
);

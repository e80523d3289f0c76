import { Suspense, useEffect, useRef, useState } from 'react';
import { useTovrin } from '../../store/index';
import { PetSays, usePetSpeaks } from '../bubbles/PetSays';
import { Pets } from '../focus/Pets';
import { reducedMotion } from '../kit/motion';
import { onDemand } from '../onDemand';
import { LivePet } from '../pet/LivePet';

const IdleLineBubble = onDemand(async () => (await import('../pet/play/IdleLineBubble')).IdleLineBubble);

const HOP = [
  { offset: 0, transform: 'none' },
  { offset: 0.22, transform: 'translateY(3%) scaleY(0.84)' },
  { offset: 0.55, transform: 'translateY(-9%) scaleY(1.05)' },
  { offset: 0.78, transform: 'translateY(1%) scaleY(0.99)' },
  { offset: 1, transform: 'none' },
];
/** The words come when the pet has jumped aside. */
const JUMP_MS = 300;

/** The pet on the desktop, as large as the window allows. To say something it makes room for its words. */
export function CompanionPet() {
  const plus = useTovrin((state) => state.blobSkin === 'plus');
  const speaks = usePetSpeaks();
  const { pet, hasLanded } = useHop(speaks);
  const [line, setLine] = useState<string>();
  return (
    <div className={`companion-pet ${plus ? 'is-plus' : ''}`}>
      <Pets>
        <div className={`companion-aside ${speaks ? 'is-aside' : ''}`}>
          <div ref={pet} className="h-full origin-bottom">
            <LivePet size="fill" onLine={setLine} />
          </div>
          {hasLanded && <PetSays />}
        </div>
      </Pets>
      {line !== undefined && (
        <Suspense>
          <IdleLineBubble line={line} />
        </Suspense>
      )}
    </div>
  );
}

/** The pet hops when it begins to speak, and when it has ended. */
function useHop(speaks: boolean) {
  const pet = useRef<HTMLDivElement>(null);
  const before = useRef(speaks);
  const [hasLanded, setLanded] = useState(false);
  useEffect(() => {
    if (before.current !== speaks && !reducedMotion()) {
      pet.current?.animate(HOP, { duration: 520, easing: 'cubic-bezier(0.34, 1.3, 0.64, 1)' });
    }
    before.current = speaks;
    if (!speaks) return;
    const timer = setTimeout(setLanded, JUMP_MS, true);
    return () => {
      clearTimeout(timer);
      setLanded(false);
    };
  }, [speaks]);
  return { pet, hasLanded };
}

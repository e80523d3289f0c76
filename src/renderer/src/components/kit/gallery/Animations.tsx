/*
 * Plays the success and error animations side by side, and again on demand.
 */
import { useState } from 'react';
import { Button } from '../Button';
import { ErrorLottie, SuccessLottie } from '../Lottie';
import { Part } from './parts';

export function Animations() {
  // Part of both keys. A new number makes React mount both animations anew, which starts them
  // over; they need no way to be rewound.
  const [round, setRound] = useState(0);
  return (
    <Part title="Animations" about="Each plays once and rests on its last picture. Both seals are one shape.">
      <div className="cols" style={{ gridTemplateColumns: '1fr 1fr auto', placeItems: 'center' }}>
        <SuccessLottie key={`success ${round}`} size={132} />
        <ErrorLottie key={`error ${round}`} size={132} />
        <Button size="sm" onClick={() => setRound(round + 1)}>
          Again
        </Button>
      </div>
    </Part>
  );
}

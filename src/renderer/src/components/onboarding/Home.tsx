import type { PetMood } from '../../../../shared/pet/look';
import { Sky } from '../panel/Sky';
import { LivePet } from '../pet/LivePet';
import { Constellation } from './Constellation';

const PET_SIZE = 200;

/** The pet begins anew here, also for a user who has dressed it before. */
export const FIRST_FACE = { eyes: 'default', mouth: 'default' };

interface HomeProps {
  /** It stands in the stars over the pet. */
  word: string;
  mood?: PetMood;
  touchable?: boolean;
  /** The pet is elsewhere. */
  empty?: boolean;
  /** Something lies over it. */
  covered?: boolean;
}

/** Where the pet lives: a sky, a horizon, and on it the pet. */
export const Home = ({ word, mood = 'idle', touchable = false, empty = false, covered = false }: HomeProps) => (
  <>
    <Sky light={null} hold={covered} />
    {!empty && (
      <>
        <Constellation word={word} />
        <div className="home">
          <div className="hop">
            <LivePet size={PET_SIZE} mood={mood} touchable={touchable} skinOverride="free" cosmetics={FIRST_FACE} />
          </div>
        </div>
      </>
    )}
  </>
);

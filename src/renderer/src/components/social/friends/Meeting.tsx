import type { ReactNode } from 'react';
import type { PetLook, PetMood } from '../../../../../shared/pet/look';
import { CardSky } from '../../pet/CardSky';
import { OthersPet } from '../../pet/OthersPet';

interface MeetingProps {
  mood?: PetMood;
  /** The pet of the person who has come. */
  guest?: PetLook;
  /** The words below. */
  children?: ReactNode;
}

/** The user's pet, and a place beside it for somebody who is still to come. */
export const Meeting = ({ mood, guest, children }: MeetingProps) => (
  <>
    <CardSky className="meeting" mood={mood}>
      {guest ? (
        <span className={`card-pet is-guest ${guest.skin === 'plus' ? '' : 'is-free'}`}>
          <OthersPet pet={guest} size="fill" />
        </span>
      ) : (
        <svg className="meeting-place" viewBox="0 0 100 118" fill="none" aria-hidden>
          <path d="M50 3C77 3 97 33 97 66s-19 49-47 49S3 99 3 66 23 3 50 3z" />
        </svg>
      )}
    </CardSky>
    {children}
  </>
);

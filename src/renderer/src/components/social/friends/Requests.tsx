/*
 * Lists people with a pet, a name and whatever actions the caller wants beside them. The caller
 * passes a function as children, which is called with the request of each row, so the same list
 * can serve requests with different buttons.
 */
import type { ReactNode } from 'react';
import { othersPetLook } from '../../../../../shared/pet/look';
import type { FriendRequest } from '../../../store/others/friends';
import { Private } from '../../kit/Private';
import { PetAvatar } from '../../pet/PetAvatar';

interface RequestsProps {
  title: string;
  /**
   * With no requests the whole section is left out, its title too. The friendship_id is the key of
   * a row and has to be unique in the list.
   */
  requests: readonly FriendRequest[];
  /** The actions for each. */
  children: (request: FriendRequest) => ReactNode;
}

/** People who are not friends yet. */
export const Requests = ({ title, requests, children }: RequestsProps) =>
  requests.length > 0 && (
    <section>
      <header className="friends-head">
        <h2>{title}</h2>
      </header>
      <ul className="friends-list">
        {requests.map((request) => (
          <li key={request.friendship_id} className="friend-row">
            <span className="friend-face" aria-hidden>
              <PetAvatar pet={othersPetLook(request.pet)} name={request.name} size={36} />
            </span>
            <div>
              <span className="friend-name">
                <Private value={request.name} className="cut" />
              </span>
            </div>
            {children(request)}
          </li>
        ))}
      </ul>
    </section>
  );

import { useTovrin } from '../../store/index';
import './strangers.css';

/** It is lit as long as the seat beside it is somebody's. */
export const StrangerLamp = ({ lit = true }: { lit?: boolean }) => (
  <svg className={`stranger-lamp ${lit ? 'is-lit' : ''}`} viewBox="0 0 44 140" aria-hidden="true">
    <path d="M22 134V46" stroke="var(--wood)" strokeWidth="7" strokeLinecap="round" />
    <rect x="6" y="12" width="32" height="38" rx="9" fill="var(--wood)" />
    <rect className="pane" x="12" y="17" width="20" height="27" rx="6" />
    <ellipse cx="18.5" cy="26" rx="3.5" ry="6" fill="#fff" opacity="0.7" />
    <path d="M1 13L22 0L43 13Q22 7 1 13z" fill="var(--wood)" />
  </svg>
);

/** The one beside the two pets on the focus tab. */
export function SeatLamp() {
  const presence = useTovrin((state) => state.strangerSeat?.presence);
  return <StrangerLamp lit={presence !== 'gone'} />;
}

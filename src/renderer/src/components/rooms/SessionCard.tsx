/*
 * Picks what a room shows between two periods: the question about a break, a way back in, or
 * nothing.
 */
import './rooms.css';
import { useTovrin } from '../../store/index';
import { Timer } from '../focus/Timer';
import { SessionBreakCard } from './SessionBreakCard';
import { SessionRejoinCard } from './SessionRejoinCard';

/** The question of a timeless room between two periods of focus. */
export function SessionCard({ minimal }: { minimal: boolean }) {
  const prompt = useTovrin((state) => state.pendingSessionBreak);
  const rejoin = useTovrin((state) => state.sessionRejoin);
  const onBreak = useTovrin((state) => state.timer?.kind === 'break');
  // The break question wins, even if there is a way back as well.
  if (prompt) return <SessionBreakCard prompt={prompt} minimal={minimal} />;
  if (!rejoin) return null;
  const wayBack = <SessionRejoinCard info={rejoin} onBreak={onBreak} minimal={minimal} />;
  // During a break the timer stays visible and holds the card.
  return onBreak ? <Timer minimal={minimal}>{wayBack}</Timer> : wayBack;
}

import { fmt } from '../../../../lib/clock';
import type { TimerSnapshot } from '../../../../shared/timer';

const LENGTH = 2 * Math.PI * 88;

interface PopoutTimerRingProps {
  timer: TimerSnapshot | null;
  /** Minutes that the next focus would take. */
  idleDraft: number;
}

/** The clock that lies on the bare desktop: it brings its own contrast for whatever is beneath. */
export function PopoutTimerRing({ timer, idleDraft }: PopoutTimerRingProps) {
  const kind = timer?.kind;
  const left = timer?.total ? Math.min(1, Math.max(0, timer.remaining / timer.total)) : 1;
  return (
    <div className="pointer-events-none grid h-full place-items-center *:[grid-area:1/1]">
      <svg
        className="-rotate-90 h-[76%] drop-shadow-[0_1px_4px_rgb(0_0_0/0.35)]"
        viewBox="0 0 200 200"
        fill="none"
        strokeLinecap="round"
        aria-hidden="true"
      >
        <circle cx="100" cy="100" r="88" stroke="#000" strokeOpacity=".4" strokeWidth="10" />
        <circle cx="100" cy="100" r="88" stroke="#fff" strokeOpacity=".9" strokeWidth="6" />
        {kind && (
          <circle
            className="transition-[stroke-dashoffset] duration-1000 ease-linear"
            cx="100"
            cy="100"
            r="88"
            strokeWidth="6"
            style={{ stroke: `var(--color-${kind})`, strokeDasharray: LENGTH, strokeDashoffset: LENGTH * left }}
          />
        )}
      </svg>
      <b
        className="num font-bold text-[clamp(19px,15vmin,40px)] text-snow [text-shadow:0_1px_3px_rgb(0_0_0/0.7),0_0_10px_rgb(0_0_0/0.35)]"
        role="timer"
      >
        {kind ? fmt(timer.remaining) : `${idleDraft}:00`}
      </b>
    </div>
  );
}

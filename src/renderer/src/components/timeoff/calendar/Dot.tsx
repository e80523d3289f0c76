import { DAY_COLORS } from '../../kit/dayColors';

/** In a text it says what it means, where nothing else does. */
export const Dot = ({ of, label }: { of: keyof typeof DAY_COLORS; label?: string }) => (
  <>
    <i className="cal-dot" style={{ background: DAY_COLORS[of] }} />
    {label && <span className="sr-only">{label}: </span>}
  </>
);

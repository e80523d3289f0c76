import { type PointerEvent, type ReactNode, useEffect, useRef } from 'react';
import { hold } from './hold';

interface HoldButtonProps {
  label: string;
  onStep: () => void;
  className?: string;
  children: ReactNode;
}

/** A button that steps once when pressed and goes on while it is held. From the keyboard each press is one step. */
export function HoldButton({ label, onStep, className, children }: HoldButtonProps) {
  const step = useRef(onStep);
  step.current = onStep;
  const letGo = useRef(() => {});
  useEffect(() => () => letGo.current(), []);

  const press = (event: PointerEvent) => {
    if (event.button !== 0) return;
    event.preventDefault();
    letGo.current();
    letGo.current = hold(() => step.current());
  };
  const release = () => letGo.current();
  return (
    <button
      type="button"
      className={className}
      aria-label={label}
      title={label}
      onPointerDown={press}
      onPointerUp={release}
      onPointerLeave={release}
      onPointerCancel={release}
      // Enter, Space and screen readers click without a pointer.
      onClick={({ detail }) => detail === 0 && step.current()}
    >
      {children}
    </button>
  );
}

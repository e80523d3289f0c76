import { type PointerEvent, type ReactNode, useEffect, useRef } from 'react';
import { hold } from './hold';
import { Press } from './Press';

interface HoldButtonProps {
  onStep: () => void;
  /** Its tooltip, and its name where a sign is all that it shows. */
  title?: string;
  className?: string;
  children: ReactNode;
}

/** Steps once when pressed and goes on while it is held. With the keyboard each press is one step. */
export function HoldButton({ onStep, title, className, children }: HoldButtonProps) {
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
    <Press
      className={className}
      tip={title}
      aria-label={title}
      onPointerDown={press}
      onPointerUp={release}
      onPointerLeave={release}
      onPointerCancel={release}
      // Enter, Space and screen readers click without a pointer.
      onClick={({ detail }) => detail === 0 && step.current()}
    >
      {children}
    </Press>
  );
}

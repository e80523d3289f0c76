import { useEffect } from 'react';
import { announce } from '../kit/announce';

/** The title of a step. The focus stays on the button that led here, so screen readers are told. */
export function Heading({ children }: { children: string }) {
  useEffect(() => announce(children), [children]);
  return <h1>{children}</h1>;
}

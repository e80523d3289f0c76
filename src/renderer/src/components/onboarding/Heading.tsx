import { useEffect, useRef } from 'react';
import { announce } from '../kit/announce';

/** The title of a step. The focus stays on the button that led here, so screen readers are told. */
export function Heading({ children }: { children: string }) {
  const title = useRef<HTMLHeadingElement>(null);
  useEffect(() => {
    // A form that has been left is made anew where nobody is.
    if (!title.current?.closest('[inert]')) announce(children);
  }, [children]);
  return <h1 ref={title}>{children}</h1>;
}

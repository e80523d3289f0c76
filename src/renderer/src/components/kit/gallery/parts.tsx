import type { ReactNode } from 'react';

const query = new URLSearchParams(location.search);
const long = query.has('long');
const only = query.get('part');

/** The text, or with `?long` one that is about a third longer, word by word. */
export const say = (text: string): string => (long ? text.replace(/\{\w+\}|([aeiou])/gi, '$&$1') : text);

/** Somebody far away who always agrees. */
export const slow = () => new Promise<boolean>((resolve) => setTimeout(() => resolve(true), 1500));

interface PartProps {
  title: string;
  about: string;
  children: ReactNode;
}

export const Part = ({ title, about, children }: PartProps) =>
  (only ?? title) === title && (
    <section className="part">
      <div>
        <h2>{title}</h2>
        <p>{about}</p>
      </div>
      {children}
    </section>
  );

/** At rest, under the pointer, with the keyboard on it. */
export const LOOKS = ['', 'is-hover', 'is-focus'] as const;

/**
 * How a page reaches the core. Every operation is declared once, in the contract file of its area; the page's `api`
 * object, the core's typed registration and the list of channels all come from that declaration.
 */

type Shape = (...args: never[]) => unknown;

export type Kind = 'request' | 'notice' | 'blocking' | 'event';

export interface Operation<K extends Kind = Kind, F extends Shape = Shape> {
  readonly kind: K;
  readonly channel: string;
  /** Never set: carries the argument and result types. */
  readonly shape?: F;
}

const operation =
  <K extends Kind>(kind: K) =>
  <F extends Shape>(channel: string): Operation<K, F> => ({ kind, channel });

/** The page asks and waits for the answer; a handler that throws makes the page's call fail with its message. */
export const request = operation('request');
/** The page tells; nothing comes back, not even a failure. */
export const notice = operation('notice');
/** The page's thread waits for the answer: only for what is answered from memory and needed while drawing. */
export const blocking = operation('blocking');
/** The core tells a page. */
export const event = operation('event');

type Declared = Record<string, (channel: string) => Operation>;

/** An area whose channels follow from its names: `inviteByCode` of `groups` is `groups:invite-by-code`. */
export function area<D extends Declared>(name: string, declared: D): { readonly [N in keyof D]: ReturnType<D[N]> } {
  const operations = Object.entries(declared).map(([operation, declare]) => {
    const words = operation.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);
    return [operation, declare(`${name}:${words}`)];
  });
  return Object.fromEntries(operations);
}

export type Area = Readonly<Record<string, Operation>>;

/** An area as the page sees it. */
export type PageSide<A extends Area> = {
  readonly [N in keyof A]: A[N] extends Operation<infer K, infer F>
    ? K extends 'request'
      ? (...args: Parameters<F>) => Promise<Awaited<ReturnType<F>>>
      : K extends 'notice'
        ? (...args: Parameters<F>) => void
        : K extends 'blocking'
          ? F
          : (listener: F) => () => void
    : never;
};

/** Arguments come from a page: the handler checks what it relies on. */
type Unchecked<T extends readonly unknown[]> = { [I in keyof T]: unknown };

/** The core's side of an area: a handler for everything that a page can send. */
export type CoreSide<A extends Area, From> = {
  readonly [N in keyof A as A[N] extends Operation<'event'> ? never : N]: A[N] extends Operation<infer K, infer F>
    ? (
        args: Unchecked<Parameters<F>>,
        from: From,
      ) => K extends 'notice'
        ? void
        : K extends 'blocking'
          ? ReturnType<F>
          : ReturnType<F> | Promise<Awaited<ReturnType<F>>>
    : never;
};

export type EventArgs<O> = O extends Operation<'event', infer F> ? Parameters<F> : never;

import { useEffect } from 'react';
import { create } from 'zustand';
import { onScopeChange } from '../../sync/scope';

export type ToastType = 'success' | 'info' | 'warning' | 'error';

export interface Toast {
  id: number;
  message: string;
  type: ToastType;
  /** A small button on it. */
  action?: { label: string; onClick: () => void };
}

interface Toasts {
  /** The last id given. */
  seq: number;
  /** Oldest first. */
  items: readonly Toast[];
  push(message: string, type?: ToastType, action?: Toast['action']): void;
  remove(id: number): void;
}

export const useToasts = create<Toasts>()((set) => ({
  seq: 0,
  items: [],
  push: (message, type = 'success', action) =>
    set(({ seq, items }) => ({ seq: seq + 1, items: [...items, { id: seq + 1, message, type, action }] })),
  remove: (id) => set(({ items }) => ({ items: items.filter((toast) => toast.id !== id) })),
}));

// They tell of the user's own doings, and of their friends.
onScopeChange(() => useToasts.setState({ items: [] }));

/** Tells the user something for a few seconds. */
export const useToast = () => useToasts((state) => state.push);

interface ToastHold {
  held: number;
  push(): void;
  pop(): void;
}

/** How many want no toast over them. */
export const useToastHold = create<ToastHold>()((set) => ({
  held: 0,
  push: () => set(({ held }) => ({ held: held + 1 })),
  pop: () => set(({ held }) => ({ held: Math.max(0, held - 1) })),
}));

/** Keeps toasts waiting while `active`, for a layer that they must not cover. */
export function useHoldToasts(active: boolean): void {
  useEffect(() => {
    if (!active) return;
    const { push, pop } = useToastHold.getState();
    push();
    return pop;
  }, [active]);
}

interface ToastInset {
  px: number;
  setInset(px: number): void;
}

/** The height of a drawer at the bottom, which the toasts stand above. */
export const useToastInset = create<ToastInset>()((set) => ({ px: 0, setInset: (px) => set({ px }) }));

export const useSetToastInset = () => useToastInset((state) => state.setInset);

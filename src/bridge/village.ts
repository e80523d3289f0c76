import { blocking, notice } from './operation';

/** Where everybody sat in the last few group rooms; ends with the process. */
export const village = {
  /** Needed while the room is laid out: a later answer would first paint it empty. */
  read: blocking<(room: string) => string | null>('village:read'),
  write: notice<(room: string, data: string) => void>('village:write'),
  clear: notice<() => void>('village:clear'),
};

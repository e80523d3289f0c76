import { existsSync, readdirSync, renameSync } from 'node:fs';
import { join } from 'node:path';
import { today } from '../../shared/days';
import { finite, isNumber, isRecord, type Json, record, text } from '../../shared/read';
import { type Logs, STARTUP_LOG } from '../logs';
import { describeError } from '../startup/log';
import { attempt } from './files';
import { plainFile } from './plainFile';
import type { Store } from './store';

/**
 * Finds out whether the guest's documents are a copy of an account's, as earlier versions could leave them, and sets them
 * aside. A folder set aside is never read again; it is there to be recovered by hand.
 */
export interface GuestCheck {
  /** Whose copy the guest's documents are, in words, or null. `skip` is not asked. */
  copyOf(skip: string): string | null;
  /** The new name of the guest's folder, or null when it could not be moved. */
  quarantine(reason: string): string | null;
  /** Runs until it could judge once, then never again on this machine. */
  quarantineOnce(): void;
}

interface Parts {
  /** The folder of all users' folders, and the name of the guest's. */
  profiles: string;
  guest(): string;
  /** Where it is noted that the check has run. */
  flag: string;
  store: Pick<Store, 'peek'>;
  logs: Logs;
}

const QUARANTINE_CHECK_VERSION = 2;
const SAME_GROWTH_DAYS = 3;

/** The marks by which a user's documents are recognised. */
interface Fingerprint {
  ids: Set<string>;
  /** The record of each busy day, as text. */
  growth: Map<string, string>;
  unreadable: boolean;
}

type Accounts = [key: string, fingerprint: Fingerprint][];

export function createGuestCheck({ profiles, guest, flag, store, logs }: Parts): GuestCheck {
  const flagFile = plainFile(flag, (stored) => ({
    v: finite(record(stored).v, 0),
    checkedAt: text(record(stored).checkedAt),
    quarantined: text(record(stored).quarantined) || null,
  }));

  function fingerprint(key: string): Fingerprint | null {
    const found: Fingerprint = { ids: new Set(), growth: new Map(), unreadable: false };
    let files = 0;
    for (const [name, collect] of Object.entries(COLLECT)) {
      const path = join(profiles, key, name);
      if (!existsSync(path)) continue;
      files += 1;
      try {
        collect(store.peek(path), found);
      } catch {
        found.unreadable = true;
      }
    }
    return files > 0 ? found : null;
  }

  function accounts(skip?: string): Accounts {
    let folders: string[] = [];
    attempt(() => {
      folders = readdirSync(profiles);
    });
    return folders
      .filter((key) => key.startsWith('u_') && key !== skip)
      .flatMap((key) => {
        const found = fingerprint(key);
        return found ? [[key, found]] : [];
      });
  }

  function quarantine(reason: string): string | null {
    const base = `guest-quarantine-${today().replaceAll('-', '')}`;
    let name = base;
    for (let n = 2; existsSync(join(profiles, name)); n += 1) name = `${base}-${n}`;
    try {
      renameSync(join(profiles, guest()), join(profiles, name));
    } catch (error) {
      logs.to(STARTUP_LOG, 'error', `could not set the guest folder aside (${reason}): ${describeError(error)}`);
      return null;
    }
    logs.to(STARTUP_LOG, 'warn', `guest folder moved to profiles/${name}: ${reason}`);
    return name;
  }

  return {
    copyOf: (skip) => findCopy(fingerprint(guest()), accounts(skip)),
    quarantine,
    quarantineOnce() {
      if (flagFile.read().v >= QUARANTINE_CHECK_VERSION) return;
      const known = accounts();
      if (known.length === 0) return;
      const own = fingerprint(guest());
      if (own?.unreadable) return;
      const copy = findCopy(own, known);
      const quarantined = copy && quarantine(`it held ${copy}, a copy the old boot made`);
      if (copy && !quarantined) return;
      flagFile.write({ v: QUARANTINE_CHECK_VERSION, checkedAt: new Date().toISOString(), quarantined });
    },
  };
}

function findCopy(guest: Fingerprint | null, accounts: Accounts): string | null {
  if (!guest) return null;
  for (const [key, { ids, growth }] of accounts) {
    const shared = [...guest.ids].filter((id) => ids.has(id)).length;
    if (shared > 0) return `${shared} id(s) of ${key}`;
    const overlap = [...guest.growth].filter(([day, text]) => growth.get(day) === text).length;
    if (overlap >= SAME_GROWTH_DAYS) return `${overlap} growth day(s) identical to ${key}'s`;
  }
  return null;
}

const rows = (value: unknown): Json[] => (Array.isArray(value) ? value.filter(isRecord) : []);

/** A list, or a record that holds the list in this field. */
const listIn = (value: unknown, field: string): Json[] => rows(Array.isArray(value) ? value : record(value)[field]);

function collectIds(tasks: Json[], { ids }: Fingerprint): void {
  for (const { id } of tasks.flatMap((task) => [task, ...rows(task.chunks)])) {
    if (typeof id === 'string' && id) ids.add(id);
  }
}

const COLLECT: Record<string, (stored: unknown, into: Fingerprint) => void> = {
  'tovrin-tasks.json': (stored, into) => collectIds(rows(record(stored).tasks), into),
  'tovrin-templates.json': (stored, into) => collectIds(listIn(stored, 'templates'), into),
  'tovrin-history.json': (stored, into) => {
    for (const day of Object.values(record(stored))) collectIds(listIn(day, 'tasks'), into);
  },
  'tovrin-constellations.json': (stored, into) => {
    const dots = Object.values(record(record(stored).days)).flatMap((day) => rows(record(day).dots));
    for (const { id, ts } of dots) {
      // Every user gets these two by themselves.
      const personal = typeof id === 'string' && id !== '' && !/^(showUp|rescue):/.test(id);
      if (personal && isNumber(ts)) into.ids.add(`dot:${id}@${ts}`);
    }
  },
  'tovrin-progression.json': (stored, into) => {
    for (const [day, growth] of Object.entries(record(record(stored).days))) {
      const { focusSeconds, completions, sessions } = record(growth);
      if ([focusSeconds, completions, sessions].some((count) => isNumber(count) && count > 0)) {
        into.growth.set(day, JSON.stringify(growth));
      }
    }
  },
};

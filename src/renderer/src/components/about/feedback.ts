import { create } from 'zustand';
import type { BugReportFile } from '../../../../bridge/bugReports';
import { useTovrin } from '../../store/index';
import { keep, readKept } from '../../store/kept';

interface Draft {
  message: string;
  files: readonly BugReportFile[];
}

/**
 * What a user writes to the makers. It outlasts the page and the program, and goes once it is sent. Each account has its
 * own; that of a guest belongs to whoever signs in next, as only an account can send it.
 */
interface Feedback extends Draft {
  /** Why it was not sent, or how far it is. */
  status: 'reading' | 'idle' | 'sending' | 'sent' | 'bug.f.error' | 'ai.test.signInFirst';
}

const NOTHING: Draft = { message: '', files: [] };

const GUEST = '';
const wordsOf = (user: string): string => `tovrin.feedback.${user}`;

const answer = <T>(request: IDBRequest<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

/** Pictures are too large for `keep`: the settings file has a copy of all that. */
async function inPictures<T>(mode: IDBTransactionMode, ask: (pictures: IDBObjectStore) => IDBRequest<T>): Promise<T> {
  const opening = indexedDB.open('tovrin.feedback');
  opening.onupgradeneeded = () => opening.result.createObjectStore('pictures');
  const database = await answer(opening);
  try {
    return await answer(ask(database.transaction('pictures', mode).objectStore('pictures')));
  } finally {
    database.close();
  }
}

async function read(user: string): Promise<Draft> {
  const files = await inPictures('readonly', (pictures) => pictures.get(user)).catch(() => undefined);
  return { message: readKept(wordsOf(user)) ?? '', files: files ?? [] };
}

function write(user: string, { message, files }: Partial<Draft>): void {
  if (message !== undefined) keep(wordsOf(user), message);
  // Where the browser keeps nothing, they live as long as the page.
  if (files) inPictures('readwrite', (pictures) => pictures.put(files, user)).catch(() => undefined);
}

export const useFeedback = create<Feedback>()(() => ({ ...NOTHING, status: 'reading' }));
const { getState: get, setState: set } = useFeedback;

let writer = GUEST;

export async function openFeedback(user: string): Promise<void> {
  if (user === writer && get().status !== 'reading') return;
  writer = user;
  set({ ...NOTHING, status: 'reading' });
  const [own, guests] = await Promise.all([read(user), user === GUEST ? NOTHING : read(GUEST)]);
  if (writer !== user) return;
  const files = [...own.files, ...guests.files];
  set({ message: [own.message, guests.message].filter(Boolean).join('\n\n'), files, status: 'idle' });
  if (!guests.message && guests.files.length === 0) return;
  write(user, get());
  write(GUEST, NOTHING);
}

export function changeFeedback(change: Partial<Draft>): void {
  set(change);
  write(writer, change);
}

export async function sendFeedback(appVersion: string): Promise<void> {
  const { message, files } = get();
  const sender = writer;
  set({ status: 'sending' });
  const report = { message: message.trim(), files: [...files], appVersion };
  const taken = await window.api.bugReports.submit(report).catch(() => false);
  if (writer !== sender) {
    if (taken) write(sender, NOTHING);
    return;
  }
  const guest = useTovrin.getState().account?.signedIn === false;
  set({ status: taken ? 'sent' : guest ? 'ai.test.signInFirst' : 'bug.f.error' });
  // A picture that was still being read has not been sent.
  if (taken) changeFeedback({ message: '', files: get().files.slice(files.length) });
}

/** What was said of the last try has been read. */
export const closeFeedback = (): void =>
  set(({ status }) => (status === 'sending' || status === 'reading' ? {} : { status: 'idle' }));

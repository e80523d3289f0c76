import { create } from 'zustand';
import type { BugReportFile } from '../../../../bridge/bugReports';
import { useTovrin } from '../../store/index';
import { keep, readKept } from '../../store/kept';

interface Draft {
  message: string;
  files: readonly BugReportFile[];
}

/**
 * What a user writes to the makers. It outlasts the page and the program, and goes once it is sent. That of a guest goes along
 * into the sign-in, as only an account can send it; that of an account is gone for whoever comes next.
 */
interface Feedback extends Draft {
  /** Why it was not sent, or how far it is. */
  status: 'reading' | 'idle' | 'sending' | 'sent' | 'bug.f.error' | 'ai.test.signInFirst';
}

const NOTHING: Draft = { message: '', files: [] };

const GUEST = '';
const WORDS = 'tovrin.feedback';
const WRITER = 'tovrin.feedbackBy';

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

async function read(): Promise<Draft> {
  const files = await inPictures('readonly', (pictures) => pictures.get(WORDS)).catch(() => undefined);
  return { message: readKept(WORDS) ?? '', files: files ?? [] };
}

function write({ message, files }: Partial<Draft>): void {
  if (message !== undefined) keep(WORDS, message);
  // Where the browser keeps nothing, they live as long as the page.
  if (files) inPictures('readwrite', (pictures) => pictures.put(files, WORDS)).catch(() => undefined);
}

export const useFeedback = create<Feedback>()(() => ({ ...NOTHING, status: 'reading' }));
const { getState: get, setState: set } = useFeedback;

let writer = GUEST;

export async function openFeedback(user: string): Promise<void> {
  if (user === writer && get().status !== 'reading') return;
  writer = user;
  set({ ...NOTHING, status: 'reading' });
  if (![GUEST, user].includes(readKept(WRITER) ?? GUEST)) write(NOTHING);
  keep(WRITER, user);
  const draft = await read();
  if (writer === user) set({ ...draft, status: 'idle' });
}

export function changeFeedback(change: Partial<Draft>): void {
  set(change);
  write(change);
}

export async function sendFeedback(appVersion: string): Promise<void> {
  const { message, files } = get();
  const sender = writer;
  set({ status: 'sending' });
  const report = { message: message.trim(), files: [...files], appVersion };
  const taken = await window.api.bugReports.submit(report).catch(() => false);
  if (writer !== sender) return;
  const guest = useTovrin.getState().account?.signedIn === false;
  set({ status: taken ? 'sent' : guest ? 'ai.test.signInFirst' : 'bug.f.error' });
  // A picture that was still being read has not been sent.
  if (taken) changeFeedback({ message: '', files: get().files.slice(files.length) });
}

/** What was said of the last try has been read. */
export const closeFeedback = (): void =>
  set(({ status }) => (status === 'sending' || status === 'reading' ? {} : { status: 'idle' }));

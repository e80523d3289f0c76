import { DEFAULT_COSMETICS, readCosmetics } from '../../../../shared/pet/look';
import type { Preferences as Stored } from '../../../../shared/settings';
import { applyTheme } from '../../start/theme';
import { notAnEdit } from '../../sync/notAnEdit';
import { resolveLang } from '../../text';
import { areSettingsOfGuest } from '../account';
import { useTovrin } from '../index';
import { readLastLook } from '../look';
import { readPreferences } from '../preferences';
import { listen, type Source } from './source';

const { getState, setState } = useTovrin;

async function show(read: Promise<Stored>): Promise<void> {
  const [config, stored] = await Promise.all([window.api.config.get(), read]);
  const preferences = readPreferences({ freeFocusDefault: config.focus, ...stored });
  const own = { ...DEFAULT_COSMETICS, ...readCosmetics(stored) };
  // The settings hold a guest's look; that of an account is known here only as it was shown last.
  const look = areSettingsOfGuest() ? own : (readLastLook() ?? own);
  notAnEdit(() => setState({ ...preferences, ...look }));
  if (preferences.followSystemTheme) getState().applySystemTheme();
  else applyTheme(preferences.theme);
}

/** The user's language, or the system's when nobody can say. */
async function speak(read: Promise<Stored>): Promise<void> {
  const stored = await read.catch(() => undefined);
  await getState().speak(resolveLang(stored?.language));
}

export const followPreferences: Source = (wait) => {
  const read = window.api.prefs.get();
  wait(show(read));
  wait(speak(read));
  return listen(matchMedia('(prefers-color-scheme: dark)'), 'change', () => {
    if (getState().followSystemTheme) getState().applySystemTheme();
  });
};

/*
 * Renders the everyday settings: lengths of focus and break, language, time zone, tray, start at
 * login and theme. Nearly all values are read from the store and written back through its actions,
 * so a control shows a change when the store has it. Starting at login belongs to the operating
 * system, so useOpensAtLogin keeps a local copy, fills it from window.api.startup and follows
 * changes made elsewhere.
 */
import { useEffect, useState } from 'react';
import { useTovrin } from '../../store/index';
import { MAX_BREAK_MINUTES, MAX_FOCUS_MINUTES, MIN_MINUTES } from '../../store/preferences';
import { useT } from '../../useT';
import { SettingCheck, SettingRow } from '../kit/SettingRow';
import { SettingsGroup } from '../kit/SettingsGroup';
import { Stepper } from '../kit/Stepper';
import { LangPicker, TzPicker } from './pickers';
import { ThemeGrid } from './ThemeGrid';

/** The settings that everybody may want on the first day. */
export function GeneralTab() {
  const t = useT();
  // One selector for each value keeps this page from rendering when some other part of the store
  // changes.
  const focusLength = useTovrin((state) => state.focusLength);
  const breakLength = useTovrin((state) => state.breakLength);
  const language = useTovrin((state) => state.language);
  const tz = useTovrin((state) => state.tz);
  const closeToTray = useTovrin((state) => state.closeToTray);
  const followSystemTheme = useTovrin((state) => state.followSystemTheme);
  // Focus length, language, time zone and following the system theme have actions of their own;
  // break length and the tray go through setPreferences as a patch with one key.
  const { setFocusLength, setLanguage, setTz, setPreferences, setFollowSystemTheme } = useTovrin.getState();
  const [opensAtLogin, setOpensAtLogin] = useOpensAtLogin();
  // Both steppers share the lower bound MIN_MINUTES, but each has its own upper one. The number is
  // passed twice: as the value to step from and, through t, as the text with its unit.
  return (
    <>
      <SettingsGroup>
        <SettingRow title={t('settings.focusLength')}>
          <Stepper
            words="common"
            value={focusLength}
            min={MIN_MINUTES}
            max={MAX_FOCUS_MINUTES}
            onChange={setFocusLength}
          >
            {t('unit.min', { n: focusLength })}
          </Stepper>
        </SettingRow>
        <SettingRow title={t('settings.breakLength')}>
          <Stepper
            words="common"
            value={breakLength}
            min={MIN_MINUTES}
            max={MAX_BREAK_MINUTES}
            onChange={(breakLength) => setPreferences({ breakLength })}
          >
            {t('unit.min', { n: breakLength })}
          </Stepper>
        </SettingRow>
      </SettingsGroup>
      <SettingsGroup>
        <SettingRow title={t('settings.language')}>
          <LangPicker value={language} onChange={setLanguage} />
        </SettingRow>
        <SettingRow title={t('settings.timezone')} hint={t('settings.timezoneDesc')}>
          <TzPicker value={tz} onChange={setTz} />
        </SettingRow>
      </SettingsGroup>
      <SettingsGroup>
        <SettingCheck
          title={t('settings.closeToTray')}
          hint={t('settings.closeToTrayDesc')}
          checked={closeToTray}
          onChange={(closeToTray) => setPreferences({ closeToTray })}
        />
        <SettingCheck
          title={t('settings.startAtLogin')}
          hint={t('settings.startAtLoginDesc')}
          checked={opensAtLogin}
          onChange={setOpensAtLogin}
        />
      </SettingsGroup>
      <SettingsGroup title={t('settings.theme')} subtitle={t('settings.themeDesc')}>
        <SettingCheck
          title={t('settings.followSystem')}
          hint={t('settings.followSystemHint')}
          checked={followSystemTheme}
          onChange={setFollowSystemTheme}
        />
        <ThemeGrid />
      </SettingsGroup>
    </>
  );
}

/** A setting of the operating system, which the tray's menu changes too. */
function useOpensAtLogin(): [boolean, (open: boolean) => void] {
  // Off until the system answers, so the switch may turn on by itself shortly after the page
  // opens.
  const [open, setOpen] = useState(false);
  // A failed read is ignored and leaves the switch as it was. What onChanged returns is handed to
  // React as the cleanup, so it has to be the function that ends the subscription; without it,
  // listeners would pile up with each visit to the tab.
  useEffect(() => {
    const { startup } = window.api;
    startup.get().then(setOpen, () => undefined);
    return startup.onChanged(setOpen);
  }, []);
  const change = (wanted: boolean) => {
    // Shown at once, before the system has answered. With wanted true, an answer of false puts the
    // switch back to off, and a rejection does the same through !true.
    setOpen(wanted);
    // The system may have refused.
    window.api.startup.set(wanted).then(setOpen, () => setOpen(!wanted));
  };
  return [open, change];
}

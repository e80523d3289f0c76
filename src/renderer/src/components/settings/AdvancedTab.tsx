/*
 * Renders the settings page for updates, a few switches and some one-off actions. Each value comes
 * from the store through a selector of its own, and a change goes back through setPreferences, so
 * the switches hold no copy. Window size and the kind of build are asked of window.api instead.
 * The one piece of local state is whether the question about restoring the defaults is open.
 */
import { useState } from 'react';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import type { IconName } from '../kit/icons';
import { Press } from '../kit/Press';
import { Question } from '../kit/Question';
import { SettingCheck } from '../kit/SettingRow';
import { SettingsGroup } from '../kit/SettingsGroup';
import type { SettingsTabProps } from './tabs';
import { UpdateSettings } from './UpdateSettings';

export function AdvancedTab({ openAbout, onClose }: Pick<SettingsTabProps, 'openAbout' | 'onClose'>) {
  const t = useT();
  const alarmsDuringFocus = useTovrin((state) => state.alarmsDuringFocus);
  const crashReports = useTovrin((state) => state.crashReports);
  const discordPresence = useTovrin((state) => state.discordPresence);
  // Taken with getState and not with a selector, so the actions add no subscription and no render
  // of their own.
  const { setPreferences, setOnboarded, restoreDefaults } = useTovrin.getState();
  // True while the question is on screen. The row only opens it; restoreDefaults runs from the
  // question's yes, never from the row itself.
  const [restoring, setRestoring] = useState(false);
  // A failed call is swallowed: the window keeps its size, and no unhandled rejection is left
  // behind.
  const resetSize = () => void window.api.window.resetSize().catch(() => undefined);
  // Both flags are cleared before the page closes, so that whatever reads them after that finds
  // them cleared already.
  const replay = () => {
    setOnboarded(false);
    setPreferences({ tourSeen: false });
    onClose();
  };
  // In the Mac App Store build a note takes the place of the update controls, and the Discord
  // switch is left out altogether. The same flag decides both.
  return (
    <>
      {window.api.window.macAppStore ? (
        <SettingsGroup>
          <p className="card-note">{t('settings.update.store')}</p>
        </SettingsGroup>
      ) : (
        <UpdateSettings />
      )}
      <SettingsGroup>
        <SettingCheck
          title={t('settings.alarmsDuringFocus')}
          hint={t('settings.alarmsDuringFocusHint')}
          note={t('settings.alarmsOsNote')}
          checked={alarmsDuringFocus}
          onChange={(alarmsDuringFocus) => setPreferences({ alarmsDuringFocus })}
        />
        <SettingCheck
          title={t('settings.crashReports')}
          hint={t('settings.crashReportsHint')}
          note={t('settings.crashReportsNever')}
          checked={crashReports}
          onChange={(crashReports) => setPreferences({ crashReports })}
        />
        {!window.api.window.macAppStore && (
          <SettingCheck
            title={t('settings.discordPresence')}
            hint={t('settings.discordPresenceHint')}
            checked={discordPresence}
            onChange={(discordPresence) => setPreferences({ discordPresence })}
          />
        )}
      </SettingsGroup>
      <SettingsGroup>
        <div className="doings">
          <Doing icon="desktop_app" label={t('settings.resetSize')} onClick={resetSize} />
          <Doing icon="star" label={t('onboard.replay')} onClick={replay} />
          <Doing icon="history" label={t('settings.restoreDefaults')} onClick={() => setRestoring(true)} />
          <Doing icon="info" label={t('about.title')} onClick={openAbout} />
        </div>
      </SettingsGroup>
      {restoring && (
        <Question
          title={t('settings.restoreDefaults')}
          yes={t('settings.restoreDefaultsConfirmCta')}
          no={t('common.cancel')}
          danger
          onYes={restoreDefaults}
          onClose={() => setRestoring(false)}
        >
          {t('settings.restoreDefaultsConfirm')}
          <span className="also">
            <Icon name="shield" size={14} />
            {t('privacy.title')}
          </span>
        </Question>
      )}
    </>
  );
}

/**
 * A const declared below its use works here, because AdvancedTab reads it only while rendering,
 * when the whole module has been evaluated.
 */
const Doing = ({ icon, label, onClick }: { icon: IconName; label: string; onClick: () => void }) => (
  <Press className="menu-row" onClick={onClick}>
    <Icon name={icon} size={16} />
    <span>{label}</span>
  </Press>
);

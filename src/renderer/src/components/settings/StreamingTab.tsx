import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { SettingCheck } from '../kit/SettingRow';
import { SettingsGroup } from '../kit/SettingsGroup';
import { OverlaySettings } from './streaming/OverlaySettings';
import { PlanSettings } from './streaming/PlanSettings';
import { StreamChatSettings } from './streaming/StreamChatSettings';
import { TwitchSettings } from './streaming/TwitchSettings';
import { useCoreState } from './streaming/useCoreState';

const ask = () => window.api.streamOverlay.status();

/** All that a streamer sets up. */
export function StreamingTab() {
  const t = useT();
  const streamerMode = useTovrin((state) => state.streamerMode);
  const overlay = useCoreState(ask);
  return (
    <>
      <SettingsGroup>
        <SettingCheck
          title={t('streamer.title')}
          hint={t('streamer.body')}
          checked={streamerMode}
          onChange={useTovrin.getState().setStreamerMode}
        />
      </SettingsGroup>
      <OverlaySettings {...overlay} />
      <PlanSettings {...overlay} />
      <StreamChatSettings />
      <TwitchSettings />
    </>
  );
}

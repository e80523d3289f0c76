/*
 * Shows the devices settings as a tab and turns their wish to go to the account into a change of
 * tab.
 */
import { DevicesSettings } from '../account/DevicesSettings';
import type { SettingsTabProps } from './tabs';

export const DevicesTab = ({ showTab }: Pick<SettingsTabProps, 'showTab'>) => (
  <DevicesSettings onGoToAccount={() => showTab('account')} />
);

import type { ComponentType } from 'react';
import type { Tovrin } from '../../store/index';
import type { SettingsTab, SettingsTarget } from '../../store/places';
import type { IconName } from '../kit/icons';
import { onDemand } from '../onDemand';

export interface SettingsTabProps {
  /** The place in the tab that the user is to be shown … */
  at: SettingsTarget['at'];
  /** … until the tab has shown it. */
  onArrived: () => void;
  showTab: (tab: SettingsTab) => void;
  openAbout: () => void;
  /** Closes the settings. */
  onClose: () => void;
}

interface TabEntry {
  id: SettingsTab;
  icon: IconName;
  Content: ComponentType<SettingsTabProps>;
  /** Its content begins with its own title; of the others only screen readers need to hear it. */
  isTitled?: true;
  /** Something new is there. */
  hasNews?: (state: Tovrin) => boolean;
}

/** The tabs of the settings in their order, one line for each; the label is the text `settings.tab.<id>`. */
export const TABS: readonly TabEntry[] = [
  { id: 'general', icon: 'settings', Content: onDemand(async () => (await import('./GeneralTab')).GeneralTab) },
  { id: 'account', icon: 'account', Content: onDemand(async () => (await import('./Account')).Account) },
  { id: 'devices', icon: 'desktop_app', Content: onDemand(async () => (await import('./DevicesTab')).DevicesTab) },
  {
    id: 'plan',
    icon: 'upload',
    Content: onDemand(async () => (await import('../plan/YourPlanSettings')).YourPlanSettings),
    isTitled: true,
  },
  {
    id: 'social',
    icon: 'shield',
    Content: onDemand(async () => (await import('./SocialTab')).SocialTab),
    isTitled: true,
  },
  {
    id: 'wellbeing',
    icon: 'wellbeing',
    Content: onDemand(async () => (await import('./WellbeingSettings')).WellbeingSettings),
  },
  {
    id: 'stories',
    icon: 'gallery',
    Content: onDemand(async () => (await import('./StoriesTab')).StoriesTab),
    isTitled: true,
    hasNews: ({ storiesUnseen }) => storiesUnseen > 0,
  },
  { id: 'ai', icon: 'ai', Content: onDemand(async () => (await import('./ai/AiSettings')).AiSettings) },
  {
    id: 'minimalist',
    icon: 'fullscreen_exit',
    Content: onDemand(async () => (await import('./MinimalistSettings')).MinimalistSettings),
  },
  { id: 'streaming', icon: 'streaming', Content: onDemand(async () => (await import('./StreamingTab')).StreamingTab) },
  { id: 'advanced', icon: 'advanced', Content: onDemand(async () => (await import('./AdvancedTab')).AdvancedTab) },
];

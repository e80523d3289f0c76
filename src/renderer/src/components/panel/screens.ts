import { FocusView } from '../focus/FocusView';
import { onDemand } from '../onDemand';
import type { Screens } from './ways';

const today = onDemand(async () => (await import('../today/TodayView')).TodayView);
const tomorrow = onDemand(async () => (await import('../today/TodayView')).TomorrowView);
const templates = onDemand(async () => (await import('../templates/TemplatesView')).TemplatesView);
const history = onDemand(async () => (await import('../history/HistoryView')).HistoryView);
const tags = onDemand(async () => (await import('../library/LibraryView')).TagsView);
const projects = onDemand(async () => (await import('../library/LibraryView')).ProjectsView);
const growth = onDemand(async () => (await import('../growth/GrowthView')).GrowthView);
const journey = onDemand(async () => (await import('../journey/JourneyView')).JourneyView);
const charts = onDemand(async () => (await import('../charts/ChartsView')).ChartsView);
const hall = onDemand(async () => (await import('../badges/HallOfGloryView')).HallOfGloryView);
const customize = onDemand(async () => (await import('../customize/CustomizeView')).CustomizeView);
const music = onDemand(async () => (await import('../music/MusicView')).MusicView);
const backgrounds = onDemand(async () => (await import('../scenes/BackgroundsView')).BackgroundsView);
const timeoff = onDemand(async () => (await import('../timeoff/TimeOffView')).TimeOffView);
const constellation = onDemand(async () => (await import('../sky/SkyView')).SkyView);
const story = onDemand(async () => (await import('../stories/StoryPage')).StoryPage);
const friends = onDemand(async () => (await import('../social/friends/FriendsView')).FriendsView);
const groups = onDemand(async () => (await import('../groups/GroupsView')).GroupsView);
const notifications = onDemand(async () => (await import('../social/notices/NotificationsView')).NotificationsView);
const social = onDemand(async () => (await import('../social/SocialView')).SocialView);
const settings = onDemand(async () => (await import('../settings/Settings')).Settings);

/**
 * The screens of the panel, one line for each. All but the first tab load on demand.
 */
export const SCREENS: Screens = {
  tabs: { focus: FocusView, today, tomorrow },
  pages: {
    tags,
    projects,
    templates,
    history,
    growth,
    journey,
    charts,
    hall,
    constellation,
    social,
    timeoff,
    customize,
    music,
    backgrounds,
    settings,
    story,
  },
  socialTabs: { friends, groups, notifications },
};

/** Loads what is opened most, while nothing else goes on: nobody waits for it then. */
export const loadAhead = () =>
  requestIdleCallback(
    () => void Promise.all([today, tomorrow, templates, history].map(({ load }) => load())).catch(() => {}),
  );

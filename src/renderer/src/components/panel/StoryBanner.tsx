import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Banner } from '../kit/Banner';
import { useBannerSlot } from './bannerSlot';

/** There is a story for the user. A user who ignores it finds it in the settings. */
export function StoryBanner() {
  const t = useT();
  const id = useTovrin((state) => state.pendingStory);
  const focusing = useTovrin((state) => state.timer?.kind === 'focus');
  const granted = useBannerSlot('story', id !== null && !focusing);
  if (!granted || id === null) return null;
  const answer = () => useTovrin.setState({ pendingStory: null });
  const view = () => {
    answer();
    useTovrin.getState().goToPage('story', { id });
  };
  return (
    <Banner
      tone="update"
      pill={window.api.window.platform === 'darwin'}
      action={{ label: t('stories.banner.view'), onClick: view }}
      onDismiss={answer}
      dismissLabel={t('stories.banner.ignore')}
    >
      {t('stories.banner.body')}
    </Banner>
  );
}

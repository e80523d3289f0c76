import { useWays } from '../panel/ways';
import { StoriesSettings } from './StoriesSettings';

export function StoriesTab() {
  const { wayTo } = useWays();
  return <StoriesSettings onReplay={(id) => wayTo('story')({ id }, { tab: 'stories' })} />;
}

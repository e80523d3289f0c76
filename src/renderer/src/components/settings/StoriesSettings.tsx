import { useState } from 'react';
import type { CatalogKey } from '../../../../i18n/translate';
import { forThisPlatform, type StoryHead } from '../../../../shared/stories/seen';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { Segment } from '../kit/Segment';
import { SettingsGroup } from '../kit/SettingsGroup';

/** The kinds that have a filter. */
const KINDS = ['whatsNew', 'return'] as const;
type Filter = 'all' | 'unseen' | (typeof KINDS)[number];
/** Fewer need no filter. */
const FILTER_FROM = 2;

interface StoriesSettingsProps {
  /** Plays it from its beginning. */
  onReplay: (id: string) => void;
}

/** Every story that the program has shown, to be played again. */
export function StoriesSettings({ onReplay }: StoriesSettingsProps) {
  const t = useT();
  const seen = useTovrin((state) => state.storiesSeen);
  const stories = useTovrin((state) => state.stories).filter(forThisPlatform);
  const [filter, setFilter] = useState<Filter>('all');
  const isUnseen = ({ id }: StoryHead) => seen !== null && !Object.hasOwn(seen, id);
  const unseen = stories.filter(isUnseen).length;
  const kinds = KINDS.filter((one) => stories.some(({ kind }) => kind === one));
  const passes = (story: StoryHead) => {
    if (filter === 'all') return true;
    return filter === 'unseen' ? isUnseen(story) : story.kind === filter;
  };
  const shown = stories.filter(passes);
  return (
    <SettingsGroup
      title={t('stories.title')}
      subtitle={t('stories.archiveHint')}
      meta={unseen > 0 && <span className="chip num">{t('stories.unseenCount', { n: unseen })}</span>}
    >
      {stories.length === 0 && <p className="card-note">{t('stories.none')}</p>}
      {stories.length >= FILTER_FROM && kinds.length > 0 && (
        <div className="card-filter">
          <Segment
            label={t('stories.filter.label')}
            value={filter}
            options={(['all', 'unseen', ...kinds] as const).map((value) => ({
              value,
              label: t(`stories.filter.${value}`),
            }))}
            onChange={setFilter}
            wide
          />
        </div>
      )}
      {stories.length > 0 && shown.length === 0 && <p className="card-note">{t('stories.filter.empty')}</p>}
      {shown.map((story) => (
        <Story key={story.id} {...story} onPlay={() => onReplay(story.id)} />
      ))}
    </SettingsGroup>
  );
}

const dayOf = (at: string): string => {
  const date = new Date(at);
  if (Number.isNaN(date.getTime())) return '';
  return ` · ${date.toLocaleDateString(undefined, { day: 'numeric', month: 'short', year: 'numeric' })}`;
};

function Story({ id, title, onPlay }: StoryHead & { onPlay: () => void }) {
  const t = useT();
  const known = useTovrin((state) => state.storiesSeen !== null);
  const seen = useTovrin((state) => state.storiesSeen?.[id]);
  // A title that is no key is its own text.
  const name = t(title as CatalogKey & 'common.close');
  const status = seen ? t(`stories.outcome.${seen.outcome}`) + dayOf(seen.at) : known && t('stories.outcome.unseen');
  const verb = t(seen ? 'stories.replay' : 'stories.play');
  return (
    <div className="row">
      <span className="row-text">
        {name}
        <small>{status}</small>
      </span>
      <Button size="sm" aria-label={`${verb}: ${name}`} onClick={onPlay}>
        <Icon name={seen ? 'refresh' : 'focus_now'} size={14} />
        {verb}
      </Button>
    </div>
  );
}

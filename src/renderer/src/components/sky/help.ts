import type { Translate } from '../../../../i18n/translate';
import { tWindow } from '../../store/others/coopWindow';

/**
 * The explanations of the page. `window` is how many hours shared skies run, `finishTime` when a day can be finished,
 * as a clock shows it.
 */
export const skyHelp = (t: Translate, window: number, finishTime = '18:00') => ({
  paragraphs: [
    t('constellation.info.what'),
    t('constellation.info.why'),
    tWindow(t, 'constellation.info.kinds', window),
  ],
  sections: [
    {
      title: t('constellation.info.solo.title'),
      icon: 'constellation' as const,
      paragraphs: [t('constellation.info.solo.body'), t('constellation.info.solo.finish', { time: finishTime })],
    },
    {
      title: t('constellation.tab.duo'),
      icon: 'friends' as const,
      paragraphs: [tWindow(t, 'constellation.info.duo.body', window), tWindow(t, 'constellation.info.duo.end', window)],
    },
    {
      title: t('constellation.tab.group'),
      icon: 'groups' as const,
      paragraphs: [tWindow(t, 'constellation.info.group.body', window), t('constellation.info.group.end')],
    },
    { paragraphs: [t('constellation.info.gallery')] },
  ],
});

import type { Translate } from '../../../../i18n/translate';

/** What the page explains. `finishTime` is when a day can be finished, as a clock shows it. */
export const skyHelp = (t: Translate, finishTime: string) => ({
  paragraphs: [t('constellation.info.what'), t('constellation.info.why')],
  sections: [
    {
      title: t('constellation.info.solo.title'),
      icon: 'constellation' as const,
      paragraphs: [t('constellation.info.solo.body'), t('constellation.info.solo.finish', { time: finishTime })],
    },
    { paragraphs: [t('constellation.info.gallery')] },
  ],
});

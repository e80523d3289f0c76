import { inOrder } from '../../../../../shared/sky/build';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { useMask } from '../../kit/mask';
import { useBusy } from '../../kit/useBusy';
import { useLong } from '../../kit/useLong';
import { Blob } from '../../pet/Blob';
import { ConstellationArt } from '../art/ConstellationArt';
import { DarkSky, SkyBox } from '../art/frames';
import { hasGeometry } from '../art/points';
import { canFinish } from './canFinish';
import { DayChain } from './DayChain';
import { FinishCard, FinishedNote } from './Finish';
import { dotText } from './moments';
import { emptySkyKey, SkyNotice } from './notices';
import { FoundToday } from './QuoteText';
import { useDayQuote } from './quotes';
import { ToldStars } from './ToldStars';
import type { useTodaySky } from './useTodaySky';

/** The user's own sky of today: how far its shape has come, and the day's moments. */
export function TodaySky({ day, moments, refresh }: ReturnType<typeof useTodaySky>) {
  const t = useT();
  const mask = useMask();
  const zone = useTovrin((state) => state.tz);
  // A fast answer never flickers.
  const long = useLong();
  const told = day !== null || long;
  const quote = useDayQuote(day);
  const { busy, run } = useBusy();
  const finishable = canFinish(day, moments, Date.now(), zone);
  // Where it fails, the next reading shows the day as the core has it.
  const finish = () =>
    run(
      () => window.api.constellation.rescue(zone),
      () => {
        if (day) useTovrin.getState().schedulePushSync({ gallery: [day.date] });
        return refresh();
      },
    );
  const state = day?.perfected ? 'perfected' : day?.discovered ? 'discovered' : 'building';
  const label = t(`constellation.state.${state}`);
  const known = new Map(moments.map((moment) => [moment.id, moment]));
  const status = day?.secretStatus;
  const newest = state === 'building' ? day?.dots.toSorted(inOrder).at(-1)?.id : undefined;
  return (
    <>
      <SkyNotice day={day} onRetry={() => refresh(true).catch(() => undefined)} />
      <SkyBox data-skytour="skybox">
        {day && hasGeometry(day.points) ? (
          <>
            <ConstellationArt key={day.date} day={day} label={label} newest={newest} />
            <ToldStars
              day={day}
              label={t('skyCoach.s3.title')}
              tell={(dot) => dotText(t, known.get(dot.id) ?? dot, mask)}
            />
          </>
        ) : (
          told && <DarkSky>{t(emptySkyKey(day, status))}</DarkSky>
        )}
      </SkyBox>
      {quote && <FoundToday {...quote} />}
      <div data-skytour="events" className="sky-events">
        {finishable ? (
          <FinishCard busy={busy} onFinish={finish} />
        ) : (
          day?.dots.some(({ rescued }) => rescued) && <FinishedNote />
        )}
        {moments.length > 0 ? (
          <DayChain day={day} moments={moments} canFinish={finishable} />
        ) : (
          told && (
            <div className="sky-alone">
              <Blob mood="idle" size={72} />
              <p>{t('constellation.companion.step0')}</p>
            </div>
          )
        )}
      </div>
    </>
  );
}

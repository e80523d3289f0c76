import { useEffect, useState } from 'react';
import { type Tovrin, useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { SuccessLottie } from '../kit/Lottie';
import { Segment } from '../kit/Segment';
import { Sheet } from '../kit/Sheet';
import { MinutesReport, TimeOffReport } from './reports';

const TABS = [
  { value: 'break', icon: 'pause', tint: 'light-dark(#0e7490, #67e8f9)' },
  { value: 'activity', icon: 'track_body', tint: 'light-dark(#c2410c, #fdba74)' },
  { value: 'social', icon: 'groups', tint: 'light-dark(#047857, #6ee7b7)' },
  { value: 'timeoff', icon: 'time_off', tint: 'light-dark(#0369a1, #7dd3fc)' },
] as const;
type Tab = (typeof TABS)[number]['value'];

/** So long the user can read what was counted. */
const READ_MS = 1600;

/** Nothing was done today that a day off would hide. */
const canBeOff = ({ progression, timeOff }: Tovrin): boolean =>
  !progression?.todayFocusMinutes &&
  !progression?.todaySessions &&
  !progression?.todayCompletions &&
  !timeOff?.timeOffDays.includes(timeOff.today);

/** Takes down what the user did away from the program, says that it counts, and goes. */
export function LogSheet({ open, onClose }: { open: boolean; onClose: () => void }) {
  const t = useT();
  const [logged, setLogged] = useState<string | null>(null);
  const [played, setPlayed] = useState(false);
  useEffect(() => {
    if (!open || !played) return;
    const timer = setTimeout(onClose, READ_MS);
    return () => clearTimeout(timer);
  }, [open, played, onClose]);
  // The last line stays to be read while the sheet rolls away; opened again, however soon, the sheet begins anew.
  const [wasOpen, setWasOpen] = useState(open);
  if (open !== wasOpen) {
    setWasOpen(open);
    if (open) {
      setLogged(null);
      setPlayed(false);
    }
  }
  const [tab, setTab] = useState<Tab>('break');
  return (
    <Sheet open={open} label={t('drawer.log')} onClose={onClose} toasts="above" light>
      <div className="sheet-column">
        {logged === null ? (
          <Form tab={tab} onTab={setTab} onLogged={setLogged} />
        ) : (
          // The field that had the keyboard is gone.
          <div className="logged outline-none" tabIndex={-1} ref={(box) => box?.focus()}>
            <SuccessLottie size={132} onComplete={() => setPlayed(true)} />
            <p role="status">{logged}</p>
          </div>
        )}
      </div>
    </Sheet>
  );
}

interface FormProps {
  tab: Tab;
  onTab: (tab: Tab) => void;
  onLogged: (line: string) => void;
}

function Form({ tab: chosen, onTab, onLogged }: FormProps) {
  const t = useT();
  const mayRest = useTovrin(canBeOff);
  const tabs = TABS.filter(({ value }) => mayRest || value !== 'timeoff');
  const tab = tabs.find(({ value }) => value === chosen)?.value ?? 'break';
  return (
    <>
      <Segment
        wide
        value={tab}
        options={tabs.map((option) => ({ ...option, label: t(`drawer.tab.${option.value}`) }))}
        onChange={onTab}
      />
      {tab === 'timeoff' ? (
        <TimeOffReport onLogged={onLogged} />
      ) : (
        <MinutesReport key={tab} of={tab} onLogged={onLogged} />
      )}
      {/* Each takes the room of the longest, so that the tabs stay under the pointer. */}
      <div className="mt-3 grid text-pretty *:[grid-area:1/1]">
        {tabs.map(({ value }) => (
          <div key={value} className={value === tab ? '' : 'invisible'}>
            <p className="muted">{t(`drawer.explain.${value}`)}</p>
            <p className="mt-2 font-medium">{t('drawer.explain.note')}</p>
          </div>
        ))}
      </div>
    </>
  );
}

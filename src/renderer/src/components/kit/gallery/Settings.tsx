/*
 * Shows settings rows that work: a check with a stepper inside, a mixed check, a searchable list,
 * a group of exclusive choices and the stories settings. The first card keeps its values in local
 * state, while the stories part writes samples into the shared store and reads nothing from its
 * parent. Values are kept as plain words and pass through `say` just for display, so longer texts
 * do not disturb comparisons.
 */
import { useEffect, useState } from 'react';
import { searchable } from '../../../../../shared/letters';
import { useTovrin } from '../../../store/index';
import { StoriesSettings } from '../../settings/StoriesSettings';
import { type Choice, Finder } from '../Finder';
import { SettingCheck, SettingChoice, SettingRow } from '../SettingRow';
import { SettingsGroup } from '../SettingsGroup';
import { Stepper } from '../Stepper';
import { Part, say } from './parts';

/**
 * The index makes each figure different: Accra at 0 gets "1,200 km", Essen at 4 gets "5,204 km".
 * `words` holds the town in the form made by `searchable`, while `value` stays the plain name that
 * `town` is compared with.
 */
const TOWNS: readonly Choice[] = ['Accra', 'Bergen', 'Cusco', 'Dakar', 'Essen', 'Faro', 'Graz', 'Hanoi', 'Izmir'].map(
  (town, at) => ({ value: town, label: say(town), figure: `${at + 1},20${at} km`, words: searchable(town) }),
);
/**
 * The finder takes a function for its choices. This one hands out the same array at each call, so
 * nothing is rebuilt when the component renders.
 */
const towns = () => TOWNS;
const MODES = ['Always', 'Only at work', 'Never'];

export function Settings() {
  const [on, setOn] = useState(true);
  // Kept here and not in the stepper, which is removed while the check is off. Switching it on
  // again brings back the last number.
  const [minutes, setMinutes] = useState(25);
  // An empty string is the value of the first choice, so the button falls back to "Anywhere" for
  // it.
  const [town, setTown] = useState('Essen');
  const [mode, setMode] = useState('Always');
  return (
    <Part
      title="Settings"
      about="Each row acts at once, and its words press its box. A long list is searched as soon as it is open."
    >
      <div className="cols" style={{ gridTemplateColumns: '1fr 1fr' }}>
        <SettingsGroup title={say('Reminders')} subtitle={say('The pet only says what you want to hear.')}>
          <SettingCheck
            title={say('Stand up')}
            hint={say('Get up and stretch for a moment')}
            checked={on}
            onChange={setOn}
          >
            {on && (
              <Stepper value={minutes} min={1} max={90} onChange={setMinutes}>
                {minutes} min
              </Stepper>
            )}
          </SettingCheck>
          <SettingCheck
            title={say('Everybody')}
            warning={say('Some of them hear nothing')}
            checked={false}
            mixed
            onChange={() => {}}
          />
          <SettingRow title={say('Home')} hint={say('Where the days begin')}>
            <Finder
              label={say('Home')}
              chosen={town}
              value={town}
              choices={towns}
              first={{ value: '', label: say('Anywhere') }}
              onChange={setTown}
              placeholder={say('Search…')}
              none={(query) => say(`Nothing matches "${query}"`)}
              width={280}
            >
              <span className="cut">{say(town || 'Anywhere')}</span>
            </Finder>
          </SettingRow>
          {MODES.map((text) => (
            <SettingChoice
              key={text}
              group="gallery"
              title={say(text)}
              hint={say('Excludes the others')}
              checked={text === mode}
              onChoose={() => setMode(text)}
            />
          ))}
        </SettingsGroup>
        <Stories />
      </div>
    </Part>
  );
}

/** Made up, so that there is one of each kind. */
function Stories() {
  // The empty dependency list keeps later renders from putting the samples back over what a replay
  // has changed. The effect runs after the first render, so until then the settings see what the
  // store held before.
  useEffect(() => {
    useTovrin.setState({
      stories: [
        { id: 'new', kind: 'whatsNew', title: 'stories.v0230.title', platforms: ['desktop'] },
        { id: 'back', kind: 'return', title: say('Good to see you again') },
        { id: 'demo', kind: 'demo', title: 'stories.demo.title' },
        { id: 'phone', kind: 'whatsNew', title: 'Only on the phone', platforms: ['phone'] },
      ],
      storiesSeen: { back: { at: '2026-03-04T08:00:00.000Z', outcome: 'skipped' } },
    });
  }, []);
  // Replaying opens no player here; it goes straight to the store as "completed". `getState` is
  // enough, because this component need not render again when the store changes.
  return <StoriesSettings onReplay={(id) => useTovrin.getState().markStorySeen(id, 'completed')} />;
}

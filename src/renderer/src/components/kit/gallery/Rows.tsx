/*
 * Shows a settings card, an action menu and a list of sort orders next to each other, with their
 * states visible at once. The classes `is-hover` and `is-focus` freeze a row in a state that
 * otherwise needs a pointer or the keyboard; the styles for them are made by `showStates`, which
 * copies the matching rules. Nothing here has a handler, so pressing a row or the switch changes
 * nothing.
 */
import { Icon } from '../Icon';
import type { IconName } from '../icons';
import { SettingsGroup } from '../SettingsGroup';
import { Part, say } from './parts';

/**
 * A row's third place is a class name, and "off" also disables the button. A row that needs an end
 * but no state passes an empty string to reach the fourth place. There "›" is drawn as an icon and
 * other text as it stands: "Alarm" gets the class "menu-row is-hover" and a muted "16:30",
 * "Priority" a chevron. The text is the key too, so it must be unique.
 */
const MENU: readonly (readonly [text: string, icon: IconName, state?: string, end?: string])[] = [
  ['Rename', 'edit'],
  ['Alarm', 'clock_time', 'is-hover', '16:30'],
  ['Priority', 'priority', '', '›'],
  ['Duplicate', 'duplicate', 'is-focus'],
  ['Move to Tomorrow', 'tomorrow', 'off'],
];

/**
 * In the sort list, hover sits on "Name" and the selection on "Priority", so that the two looks
 * can be told apart.
 */
export const Rows = () => (
  <Part
    title="Rows, cards, menus"
    about="A card groups settings and holds rows, never another card. A menu row has one icon and one short label."
  >
    <div className="cols" style={{ gridTemplateColumns: '1.35fr 1fr 0.9fr' }}>
      <SettingsGroup
        title={say('Focus')}
        subtitle={say('How a focus period behaves.')}
        meta={<span className="chip">{say('2 on')}</span>}
      >
        <div className="row">
          <Icon name="notifications" size={16} />
          <span className="row-text">
            {say('Alarms during focus')}
            <small>{say('Otherwise they wait until it ends')}</small>
          </span>
          <button type="button" className="switch" role="switch" aria-checked="true" aria-label="Alarms during focus" />
        </div>
        <button type="button" className="row is-hover">
          <Icon name="music" size={16} />
          <span className="row-text">{say('Soundscape')}</span>
          <span className="muted">{say('Rain on the tent')}</span>
          <Icon name="chevron_right" size={16} />
        </button>
        <button type="button" className="row is-focus">
          <Icon name="coffee" size={16} />
          <span className="row-text">{say('Break length')}</span>
          <span className="muted">5 min</span>
          <Icon name="chevron_right" size={16} />
        </button>
        <button type="button" className="row" disabled>
          <Icon name="streaming" size={16} />
          <span className="row-text">{say('Stream overlay')}</span>
          <Icon name="chevron_right" size={16} />
        </button>
      </SettingsGroup>
      <div className="menu" role="menu">
        {MENU.map(([text, icon, state = '', end]) => (
          <button key={text} type="button" className={`menu-row ${state}`} disabled={state === 'off'}>
            <Icon name={icon} size={16} />
            <span>{say(text)}</span>
            {end === '›' ? <Icon name="chevron_right" size={16} /> : end && <span className="muted num">{end}</span>}
          </button>
        ))}
        <hr />
        <button type="button" className="menu-row is-danger">
          <Icon name="delete" size={16} />
          <span>{say('Delete')}</span>
        </button>
      </div>
      <div className="menu" role="listbox">
        {['Manual', 'Name', 'Priority', 'Subtasks', 'Total time'].map((text) => (
          <button
            key={text}
            type="button"
            role="option"
            className={`menu-row ${text === 'Name' ? 'is-hover' : ''}`}
            aria-selected={text === 'Priority'}
          >
            <span>{say(text)}</span>
            {text === 'Priority' && <Icon name="check" size={14} strokeWidth={2.2} />}
          </button>
        ))}
      </div>
    </div>
  </Part>
);

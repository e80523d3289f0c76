/*
 * Shows one menu with everything a row can do: lead to a panel, act and close, or stand disabled
 * with a reason in its title. The first view calls show with the key of a panel, and the panel
 * gets back to return with. What is chosen inside lives in Menus itself, so it does not depend on
 * a panel staying mounted.
 */
import { useState } from 'react';
import { Button } from '../Button';
import { Icon } from '../Icon';
import { Menu } from '../Menu';
import { Row } from '../Row';
import { SubHeader } from '../SubHeader';
import { Switch } from '../Switch';
import { Part, say } from './parts';

const nothing = () => {};
/**
 * One element can serve several rows, because it holds no state.
 */
const chevron = <Icon name="chevron_right" size={16} />;
/**
 * Takes the type of the name from Icon's own props, so a name that Icon does not accept fails when
 * types are checked.
 */
const icon = (name: Parameters<typeof Icon>[0]['name']) => <Icon name={name} size={16} />;

export function Menus() {
  // Read in two places: the panel shows its line of text only while this is true, and the row in
  // the first view then shows 16:30 in place of the chevron.
  const [alarm, setAlarm] = useState(true);
  const [level, setLevel] = useState('Low');
  // The keys under panels and the names given to show must be the same words. Rows that act at
  // once call close, which ends the whole menu, while the buttons inside panels call back and stay
  // in it.
  return (
    <Part
      title="Menus that open"
      about="A menu hangs at its button and goes with it. A row may lead to a panel that slides in; Escape goes back, then out."
    >
      <div className="line">
        <Menu
          label={say('Task options')}
          width={288}
          panels={{
            // The field keeps its own text through defaultValue. Cancel and Save both only go
            // back, so what is typed reaches no state here.
            rename: ({ back }) => (
              <>
                <SubHeader title={say('Rename')} onBack={back} />
                <label className="field m-1">
                  <input defaultValue={say('Essay draft')} />
                </label>
                <div className="line justify-end p-1">
                  <Button size="sm" look="bare" onClick={back}>
                    {say('Cancel')}
                  </Button>
                  <Button size="sm" look="main" onClick={back}>
                    {say('Save')}
                  </Button>
                </div>
              </>
            ),
            alarm: ({ back }) => (
              <>
                <SubHeader
                  title={say('Alarm')}
                  right={<Switch checked={alarm} onChange={setAlarm} ariaLabel={say('Alarm')} />}
                  onBack={back}
                />
                {alarm && <p className="p-2">{say('At half past four.')}</p>}
              </>
            ),
            // The current row is found by comparing the plain word with level; only the label goes
            // through say. "Low" is marked at first, since level starts with it.
            priority: ({ back }) => (
              <>
                <SubHeader title={say('Set priority')} onBack={back} />
                {['Low', 'Medium', 'High'].map((text) => (
                  <Row
                    key={text}
                    label={say(text)}
                    current={text === level}
                    onClick={() => {
                      setLevel(text);
                      // Goes back to the first view instead of closing, so a choice returns the
                      // user to where they came from.
                      back();
                    }}
                  />
                ))}
              </>
            ),
          }}
        >
          {({ show, close }) => (
            <>
              <Row icon={icon('edit')} label={say('Rename')} right={chevron} onClick={() => show('rename')} />
              <hr />
              <Row
                icon={icon('clock_time')}
                label={say('Alarm')}
                right={alarm ? <span className="num muted">16:30</span> : chevron}
                onClick={() => show('alarm')}
              />
              <Row
                icon={icon('priority')}
                label={say('Set priority')}
                right={chevron}
                onClick={() => show('priority')}
              />
              <hr />
              <Row icon={icon('recurring')} label={say('Make this a recurring task')} onClick={close} />
              <Row
                icon={icon('tomorrow')}
                label={say('Move to Tomorrow')}
                title={say('Tomorrow is time off. Enjoy your rest.')}
                onClick={nothing}
                disabled
              />
              <hr />
              <Row icon={icon('delete')} label={say('Delete')} tint="var(--color-danger)" onClick={close} />
            </>
          )}
        </Menu>
      </div>
    </Part>
  );
}

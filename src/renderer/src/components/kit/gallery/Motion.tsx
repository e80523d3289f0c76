/*
 * Shows the pieces that deal with time, and those that fold or slide. The rings get fixed numbers
 * and do not count down here. The rest is driven by a little local state, often shared by two
 * pieces, so that moving one shows at once in the other.
 */
import { useState } from 'react';
import { Button } from '../Button';
import { Collapse } from '../Collapse';
import { Offer } from '../Offer';
import { Ring } from '../Ring';
import { Segment } from '../Segment';
import { Stepper } from '../Stepper';
import { TabSwitch } from '../TabSwitch';
import { Part, say } from './parts';

const nothing = () => {};
/**
 * Used by two rings, one of them bare, so they differ only in how they are drawn. 698 of 1800
 * leaves about 39 percent to go. The const assertion keeps kind as the literal "focus" instead of
 * any string.
 */
const FOCUS = { kind: 'focus', remaining: 698, total: 1800 } as const;

export function Time() {
  // Shared by both steppers, so a press on either changes both labels. The first allows 3 to 10
  // and the second 1 to 90; 5 lies within both.
  const [minutes, setMinutes] = useState(5);
  return (
    <Part
      title="Time"
      about="The ring carries the one large number. An offer stands in its place until it is answered."
    >
      <div className="cols" style={{ gridTemplateColumns: 'repeat(4, 1fr)', justifyItems: 'center' }}>
        <Ring minutes={25}>{say('3 sessions today')}</Ring>
        <Ring timer={FOCUS} />
        <Ring timer={{ kind: 'break', remaining: 225, total: 300 }}>{say('Paused')}</Ring>
        <div className="desk grid w-full place-items-center">
          <Ring timer={FOCUS} bare />
        </div>
      </div>
      <div />
      <div className="cols" style={{ gridTemplateColumns: '1fr 1fr', justifyItems: 'center' }}>
        <Offer yes={say('Start break')} no={say('Skip')} onYes={nothing} onNo={nothing}>
          <Stepper look="large" value={minutes} min={3} max={10} onChange={setMinutes}>
            {minutes}m
          </Stepper>
        </Offer>
        <Stepper look="large" value={minutes} min={1} max={90} onChange={setMinutes}>
          <Button look="main" size="lg">
            {say('Start')} · {minutes}m
          </Button>
        </Stepper>
      </div>
    </Part>
  );
}

/**
 * Gives the options of the Segment, the order for the TabSwitch and the type of side. As all three
 * come from one list, the tabs and the content cannot disagree about which side comes before
 * another.
 */
const SIDES = ['left', 'middle', 'right'] as const;

export function Folding() {
  // Starts unfolded. The button passes the same value to aria-expanded, so what is announced
  // matches what the Collapse shows.
  const [open, setOpen] = useState(true);
  const [side, setSide] = useState<(typeof SIDES)[number]>('left');
  // The bars take their width and colour from pairs, with the colour as the key, so two bars
  // cannot share one. The Segment reports a new side through setSide, and the TabSwitch gets that
  // side as its activeKey: choosing "right" shows "What lies right".
  return (
    <Part
      title="Waiting and folding"
      about="A skeleton has the shape of what is coming. It appears after 400 ms, so that a fast answer never flickers."
    >
      <div className="cols" style={{ gridTemplateColumns: '1fr 1fr' }}>
        <div className="stack">
          <div className="skeleton h-11" />
          <div className="skeleton h-11" />
        </div>
        <div className="stack pt-2">
          {[
            ['64%', 'teal-400'],
            ['72%', 'success'],
            ['38%', 'focus'],
          ].map(([width, color]) => (
            <div key={color} className="progress">
              <i style={{ width, background: `var(--color-${color})` }} />
            </div>
          ))}
        </div>
        <div>
          <Button size="sm" aria-expanded={open} onClick={() => setOpen(!open)}>
            Fold
          </Button>
          <Collapse open={open}>
            <p className="cut pt-2">{say('A title of one line never makes the page any wider than it was before.')}</p>
            <Button size="sm">{say('Inside')}</Button>
          </Collapse>
        </div>
        <div className="overflow-hidden">
          <Segment value={side} options={SIDES.map((value) => ({ value, label: say(value) }))} onChange={setSide} />
          <TabSwitch activeKey={side} order={SIDES} className="pt-2">
            {say(`What lies ${side}`)}
          </TabSwitch>
        </div>
      </div>
    </Part>
  );
}

/*
 * Lays out buttons, small controls and text fields in their states, side by side. Pointer and
 * keyboard states are put on by class names, so that they can be seen without hovering or focusing
 * anything. Most samples are the app's own components; a few, such as the switches and boxes, are
 * bare elements with its classes. `Controls` and `Fields` keep local state, and samples that share
 * a value move together. `Buttons` keeps none of its own.
 */
import { Fragment, useState } from 'react';
import { AddField } from '../AddField';
import { Button } from '../Button';
import { CopyButton } from '../CopyButton';
import { EditableText } from '../EditableText';
import { Icon } from '../Icon';
import { IconButton } from '../IconButton';
import { InfoButton } from '../InfoButton';
import { Meter } from '../Meter';
import { MinutesCell } from '../MinutesCell';
import { OtpInput } from '../OtpInput';
import { Refresh } from '../Refresh';
import { Remark } from '../Remark';
import { Segment } from '../Segment';
import { Slider } from '../Slider';
import { Stepper } from '../Stepper';
import { TextField } from '../TextField';
import { TimeInput } from '../TimeInput';
import { Tip } from '../Tip';
import { LOOKS, Part, say, slow } from './parts';

/**
 * The look and the words on it. Undefined is the soft look, named so only in the first column. The
 * words serve as the key, so they have to differ from one another.
 */
const KINDS = [
  ['main', 'Start break'],
  [undefined, 'Pause'],
  ['bare', 'Skip'],
  ['danger', 'Delete'],
  ['link', 'Resend code'],
] as const;

/**
 * Spread into `IconButton` as its props. Undefined stands for a button that can't be pressed in at
 * all, unlike false, which would be one that is not pressed now.
 */
const ICONS = [
  { label: 'Settings', icon: 'settings', pressed: undefined },
  { label: 'Minimalist', icon: 'fullscreen_exit', pressed: true },
] as const;

/**
 * The head has five cells, and each row has to fill as many: its name, one button for each of
 * LOOKS, and one that is off. So LOOKS must have three entries, in the order of the head. Rows
 * with a single sample span the other four columns instead. In the last column text buttons are
 * `blocked` with a reason, while icon buttons are `disabled`.
 */
export const Buttons = () => (
  <Part
    title="Buttons"
    about="Main: once per screen, for what people came to do. Soft: everything beside it. Bare: the way out. Link: what else a form offers. Danger: only in the dialog that confirms. One that is blocked says why."
  >
    <div className="states">
      <small />
      <small>at rest</small>
      <small>pointer</small>
      <small>keyboard</small>
      <small>off</small>
      {KINDS.map(([look, text]) => (
        <Fragment key={text}>
          <small>{look ?? 'soft'}</small>
          {LOOKS.map((state) => (
            <Button key={state} look={look} className={state}>
              {say(text)}
            </Button>
          ))}
          <Button look={look} blocked={say('Another signed-in device is mid-session.')}>
            {say(text)}
          </Button>
        </Fragment>
      ))}
      <small>sizes</small>
      <Button look="main" size="lg">
        {say('Start · 25m')}
      </Button>
      <Button look="main">{say('Log')}</Button>
      <Button size="sm">{say('Clear')}</Button>
      <Button look="main" busy>
        {say('Saving')}
      </Button>
      <small>copies</small>
      <CopyButton className="col-span-4 justify-self-start" text="K7QM2P" copied={say('Copied!')}>
        {say('Copy')}
      </CopyButton>
      <small>asks anew</small>
      <Refresh className="col-span-4 justify-self-start" refresh={slow} disabled={false} />
      {ICONS.map((button) => (
        <Fragment key={button.label}>
          <small>{button.pressed ? 'icon, pressed' : 'icon'}</small>
          {LOOKS.map((state) => (
            <IconButton key={state} className={state} {...button} />
          ))}
          <IconButton {...button} disabled />
        </Fragment>
      ))}
    </div>
  </Part>
);

/**
 * `as const` keeps the three values as a union, which `tab` and its setter need; plain strings
 * would not fit. The label is the value with a capital: 'focus' gives 'F' and 'ocus', so 'Focus'.
 */
const TABS = (['focus', 'today', 'tomorrow'] as const).map((value) => ({
  value,
  label: say(value.charAt(0).toUpperCase() + value.slice(1)),
}));

/**
 * Text, tint and, for some, an icon. Without the third a dot is drawn: School gets the icon,
 * errands a dot. The tint is handed to the styles as the custom property `--tint`, which React's
 * style type doesn't know; hence the cast there.
 */
const CHIPS = [
  ['School', '#38bdf8', 'projects'],
  ['deep work', '#2dd4bf'],
  ['errands', '#fbbf24'],
  ['Default', '#94a3b8', 'projects'],
] as const;

/**
 * Rows follow the five columns of the head. Where a row has fewer samples, an empty `small` fills
 * the gap or one `wide` cell takes the rest; leaving either out would shift what follows into the
 * wrong columns. The boxes keep their own state, as `defaultChecked` only says how one begins.
 */
export function Controls() {
  // Shared by the three segments, so they switch together. The second adds the same icon to each
  // option in a copy, and TABS stays as it is.
  const [tab, setTab] = useState<'focus' | 'today' | 'tomorrow'>('focus');
  // Shared by the first minutes cell, the meter, the steppers and the slider. A cell that is
  // emptied answers undefined, which becomes 1, the least that stepper and slider allow. Their
  // most, 90, is also what the meter divides by: 25 fills about 0.28 of it, 90 all.
  const [minutes, setMinutes] = useState(25);
  // Undefined when no time is set, unlike `minutes`, which always has a number. The second input
  // is held at undefined but reports here too, so what is entered there shows in the other two, of
  // which the last can only be read.
  const [planned, setPlanned] = useState<number | undefined>(30);
  const [name, setName] = useState('Biology, chapter 10');
  // Drawn as bare buttons without a handler, so they stay on whatever is clicked. They are placed
  // by index: 0 at rest, beside one that is off, 1 under the pointer and 2 under the keyboard. A
  // new order here would put them below the wrong heads.
  const switches = ['', 'is-hover', 'is-focus'].map((state) => (
    <button
      key={state}
      type="button"
      className={`switch ${state}`}
      role="switch"
      aria-checked="true"
      aria-label="Alarms"
    />
  ));
  return (
    <Part
      title="Small controls"
      about="A switch acts at once. A box ticks something off. A segment shows one of two to four views."
    >
      <div className="states">
        <small />
        <small>at rest</small>
        <small>pointer</small>
        <small>keyboard</small>
        <small>off</small>
        <small>switch</small>
        <span className="line">
          <button type="button" className="switch" role="switch" aria-checked="false" aria-label="Alarms" />
          {switches[0]}
        </span>
        {switches[1]}
        {switches[2]}
        <button type="button" className="switch" role="switch" aria-checked="true" aria-label="Alarms" disabled />
        <small>box</small>
        <span className="line">
          <input type="checkbox" className="check" />
          <input type="checkbox" className="check is-mixed" />
          <input type="checkbox" className="check" defaultChecked />
        </span>
        <input type="checkbox" className="check is-hover" />
        <input type="checkbox" className="check is-focus" />
        <input type="checkbox" className="check" disabled />
        <small>filter chip</small>
        {LOOKS.map((state) => (
          <button key={state} type="button" className={`chip chip-btn ${state}`}>
            <Icon name="tags" size={14} />
            {say('Tags')}
          </button>
        ))}
        <small />
        <small>chips</small>
        <span className="line wide">
          <button type="button" className="chip chip-btn is-set">
            <Icon name="tags" size={14} />
            {say('Tags')} · 2
          </button>
          {CHIPS.map(([text, tint, icon]) => (
            <span key={text} className="chip" style={{ '--tint': tint } as React.CSSProperties}>
              {icon ? <Icon name={icon} size={12} /> : <span className="dot" />}
              {say(text)}
            </span>
          ))}
        </span>
        <small>segment</small>
        <span className="wide">
          <Segment value={tab} options={TABS} onChange={setTab} />
        </span>
        <small />
        <span className="wide">
          <Segment
            wide
            value={tab}
            options={TABS.map((option) => ({ ...option, icon: 'clock_time' }))}
            onChange={setTab}
          />
        </span>
        <small />
        <span className="wide">
          <Segment quiet value={tab} options={TABS} onChange={setTab} />
        </span>
        <small>minutes</small>
        <span className="line wide">
          <MinutesCell label={say('Essay')} minutes={minutes} onChange={(typed) => setMinutes(typed ?? 1)} />
          <MinutesCell label={say('Essay')} minutes={undefined} onChange={() => {}} />
          <Meter label={say('Essay')} fill={minutes / 90} className="w-40" />
        </span>
        <small>stepper</small>
        <span className="line wide">
          {([undefined, 'soft', 'large'] as const).map((look) => (
            <Stepper key={look ?? ''} look={look} value={minutes} min={1} max={90} onChange={setMinutes}>
              {minutes} min
            </Stepper>
          ))}
        </span>
        <small>slider</small>
        <span className="wide" style={{ width: 240 }}>
          <Slider label={say('Minutes')} value={minutes} min={1} max={90} onChange={setMinutes} />
        </span>
        <small>minutes</small>
        <span className="line wide">
          <TimeInput minutes={planned} onChange={setPlanned} />
          <TimeInput minutes={undefined} onChange={setPlanned} />
          <TimeInput minutes={planned} onChange={setPlanned} readOnly />
          <InfoButton
            label={say('How recording works')}
            title={say('How recording works')}
            paragraphs={[say('Start a focus on a task, and its time is logged there when the period ends.')]}
            sections={[
              {
                title: say('Unsorted focus'),
                icon: 'unsorted_bank',
                paragraphs: [say('A focus without a task is kept until you say what it was.')],
              },
            ]}
          />
        </span>
        <small>title</small>
        <span className="line wide">
          <EditableText value={name} onSave={setName} className="cut font-medium" />
          <Tip text={say('A text that is cut off shows whole in its tooltip')} className="cut w-40">
            {say('A text that is cut off shows whole in its tooltip')}
          </Tip>
        </span>
      </div>
    </Part>
  );
}

/**
 * Class names for a field at rest, under the pointer and focused. The last also gets some text, so
 * that a field in use is shown filled and the others show their placeholder.
 */
const FIELDS = ['', 'is-hover', 'is-focus'];

/**
 * The fields show what goes wrong as well as what goes right. Adding is rejected each time, so the
 * way back of a failed entry can be tried by typing something and sending it off. `autoFocus` is
 * turned off for each of the code inputs, so that none of them asks for the focus when the gallery
 * opens.
 */
export function Fields() {
  // Begins as half an address, to go with the error below it. That error is fixed and not worked
  // out from the text, so it stays when the address is completed.
  const [address, setAddress] = useState('miso@');
  // Only the first code input shows this, and it begins partly filled. The other two have fixed
  // values, so that their wrong and disabled states stay put; what is typed into the second
  // appears in the first.
  const [code, setCode] = useState('407');
  return (
    <Part
      title="Text fields"
      about="The edge is strong enough to be found at a glance. What is wrong is said below, in words."
    >
      <div className="cols" style={{ gridTemplateColumns: 'repeat(3, 1fr)' }}>
        {FIELDS.map((state) => (
          <label key={state} className={`field ${state}`}>
            <input
              placeholder={say('Add an intention…')}
              defaultValue={state === 'is-focus' ? say('Essay draft') : ''}
            />
            <Icon name="add" size={18} />
          </label>
        ))}
        <AddField
          placeholder={say('Add a recurring task…')}
          label={say('Add task')}
          hint={say('Type the task title to add')}
          onAdd={() => Promise.reject(new Error('It comes back into the field'))}
        />
        <TextField
          clears
          label={say('Email')}
          value={address}
          onChange={setAddress}
          error={say("This address isn't complete.")}
        />
        <label className="field is-off">
          <input placeholder={say('Search')} disabled />
          <Icon name="search" size={16} />
        </label>
        <button type="button" className="field w-full">
          <span className="cut flex-1">{say('Total time')}</span>
          <Icon name="chevron_down" size={16} />
        </button>
        <OtpInput value={code} onChange={setCode} autoFocus={false} />
        <OtpInput value="407163" onChange={setCode} autoFocus={false} invalid />
        <OtpInput value="" onChange={setCode} autoFocus={false} invalid disabled />
        <Remark tone="wrong">{say('That code is incorrect or expired. Please try again.')}</Remark>
        <Remark tone="good">{say('Signed in. Welcome back!')}</Remark>
        <Remark tone="warning">{say('You’re offline, so these are the details we last saw.')}</Remark>
      </div>
    </Part>
  );
}

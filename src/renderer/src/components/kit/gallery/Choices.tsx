/*
 * Shows the pickers for colour, time, date and options. Samples of one kind share a state, so a
 * change in one shows at once in the others. The edit dialog is the exception: it hands back name
 * and colour together when it saves.
 */
import { useState } from 'react';
import { monthOf } from '../../../../../shared/months';
import { Button } from '../Button';
import { Calendar } from '../Calendar';
import { ColorField } from '../ColorField';
import { Dropdown } from '../Dropdown';
import { EntityEditDialog } from '../EntityEditDialog';
import { MultiSelect } from '../MultiSelect';
import { NoColor } from '../NoColor';
import { TaskColorPicker } from '../TaskColorPicker';
import { TimeWheel } from '../TimeWheel';
import { TimeWheelInline } from '../TimeWheelInline';
import { Part, say } from './parts';

/**
 * The first day that can be picked, and the start of the calendar's span. Days are compared as
 * text, which follows the calendar because year, month and day come in that order with fixed
 * widths: '2026-03-10' is after '2026-03-04'.
 */
const FROM = '2026-03-04';
/**
 * `value` is the plain text and `label` what `say` makes of it, so the states below hold values.
 * Wave has no group, to show an option outside any heading.
 */
const CHEERS = ['Wave', 'Clap', 'Confetti', 'A very long name for a small cheer'].map((text) => ({
  value: text,
  label: say(text),
  group: text === 'Wave' ? undefined : say('Louder'),
}));

export function Choices() {
  const [day, setDay] = useState('2026-03-14');
  // Apart from `day`, so that leafing through months picks nothing. Months are compared as year *
  // 12 + month: the bound is 24314, and { year: 2027, month: 0 } passes with 24324, though its
  // month alone is smaller.
  const [month, setMonth] = useState(monthOf(day) ?? { year: 2026, month: 2 });
  const [cheer, setCheer] = useState('Clap');
  const [cheers, setCheers] = useState<string[]>(['Wave', 'Clap']);
  // Undefined is no colour, which is what `NoColor` sets and shows as chosen.
  const [color, setColor] = useState<string | undefined>('#fbbf24');
  const [time, setTime] = useState('16:30');
  // Has the shape that the dialog takes as props and gives to `onSave`, so it is spread in and
  // replaced whole.
  const [tag, setTag] = useState<{ name: string; color: string | undefined }>({
    name: say('reading'),
    color: '#ef4444',
  });
  // The dialog is mounted only while this is true, so what it keeps inside starts afresh from
  // `tag` at each opening.
  const [editing, edit] = useState(false);
  return (
    <Part title="Colours and times" about="Both answer at every change. There is nothing to confirm.">
      <div className="cols" style={{ gridTemplateColumns: '260px 220px 1fr' }}>
        <ColorField value={color} onChange={setColor} />
        <TimeWheelInline value={time} onChange={setTime} />
        <div className="line">
          <NoColor chosen={!color} onChoose={() => setColor(undefined)} />
          <TaskColorPicker color={color} onChange={setColor} />
          <TimeWheel value={time} onChange={setTime} ariaLabel={say('Alarm')} />
          <Button size="sm" onClick={() => edit(true)}>
            {tag.name}
          </Button>
        </div>
        <Calendar
          label={say('To')}
          month={month}
          onMonth={setMonth}
          start={day}
          chosen={[day]}
          span={[FROM, day]}
          years={[2024, 2027]}
          canPick={(day) => day >= FROM}
          canOpenMonth={({ year, month }) => year * 12 + month >= 2026 * 12 + 2}
          canOpenYear={(year) => year >= 2026}
          dots={(day) => (day.endsWith('8') ? ['var(--color-success)', 'var(--color-warning)'] : [])}
          onPick={setDay}
          onClose={() => {}}
        />
        <Dropdown value={cheer} options={CHEERS} onChange={setCheer} ariaLabel={say('Cheer')} />
        <div className="line">
          <Dropdown value={cheer} options={CHEERS} onChange={setCheer} ariaLabel={say('Cheer')} size="sm" />
          <MultiSelect options={CHEERS} selected={cheers} onChange={setCheers} />
          <Dropdown value={cheer} options={CHEERS} onChange={setCheer} ariaLabel={say('Cheer')} disabled />
        </div>
      </div>
      {editing && <EntityEditDialog isProject={false} {...tag} onSave={setTag} onClose={() => edit(false)} />}
    </Part>
  );
}

import { useState } from 'react';
import { Button } from '../Button';
import { ColorField } from '../ColorField';
import { EntityEditDialog } from '../EntityEditDialog';
import { NoColor } from '../NoColor';
import { TimeWheel } from '../TimeWheel';
import { TimeWheelInline } from '../TimeWheelInline';
import { Part, say } from './parts';

export function Choices() {
  const [color, setColor] = useState<string | undefined>('#fbbf24');
  const [time, setTime] = useState('16:30');
  const [tag, setTag] = useState<{ name: string; color: string | undefined }>({
    name: say('reading'),
    color: '#ef4444',
  });
  const [editing, edit] = useState(false);
  return (
    <Part title="Colours and times" about="Both answer at every change. There is nothing to confirm.">
      <div className="cols" style={{ gridTemplateColumns: '260px 220px 1fr' }}>
        <ColorField value={color} onChange={setColor} />
        <TimeWheelInline value={time} onChange={setTime} />
        <div className="line">
          <NoColor chosen={!color} onChoose={() => setColor(undefined)} />
          <TimeWheel value={time} onChange={setTime} ariaLabel={say('Alarm')} />
          <Button size="sm" onClick={() => edit(true)}>
            {tag.name}
          </Button>
        </div>
      </div>
      {editing && <EntityEditDialog isProject={false} {...tag} onSave={setTag} onClose={() => edit(false)} />}
    </Part>
  );
}

import { type ReactNode, useRef, useState } from 'react';
import { PERSONA_IDS, type Persona } from '../../../../../shared/ai/settings';
import { colorScheme } from '../../../../../shared/pet/colors';
import { useTovrin } from '../../../store/index';
import { scopeTicket } from '../../../sync/scope';
import { useT } from '../../../useT';
import { Press } from '../../kit/Press';
import { TextField } from '../../kit/TextField';
import { FreeFigure, type FreeLook } from '../../pet/FreeFigure';
import { Line } from '../../pet/shapes';
import { fitness } from './fitness';
import { Refusal } from './Refusal';
import type { Ai } from './useAi';

const MAX_LENGTH = 160;

/** How the pet looks when it talks so. */
const FACES: Readonly<Record<Persona, FreeLook & { mood?: 'celebrating'; brows?: ReactNode }>> = {
  cheerful: { mood: 'celebrating' },
  chill: { eyes: 'sleepy' },
  coach: { mouth: 'smile', brows: <Line d="M86 94L111 99M154 94L129 99" /> },
  deadpan: { mouth: 'flat', brows: <Line d="M88 97H112M128 97H152" /> },
  custom: {},
};

/** The tone in which the AI lets the pet speak. */
export function Manner({ ai: { settings, change, show } }: { ai: Ai }) {
  const t = useT();
  const scheme = colorScheme(useTovrin((state) => state.blobColor));
  const [refused, setRefused] = useState('');
  const typed = useRef('');
  const describe = async (customPersona: string) => {
    const ticket = scopeTicket();
    typed.current = customPersona;
    show({ customPersona });
    const found = await fitness(customPersona);
    // A text that was typed since has a check of its own.
    if (typed.current !== customPersona) return;
    setRefused(found);
    if (!found) change({ customPersona }, ticket);
  };
  return (
    <div className="card-part">
      <h4>{t('ai.persona')}</h4>
      <div className="faces">
        {PERSONA_IDS.map((persona) => {
          const { brows, ...look } = FACES[persona];
          return (
            <Press key={persona} aria-pressed={persona === settings.persona} onClick={() => change({ persona })}>
              <FreeFigure scheme={scheme} view="34 18 172 200" {...look}>
                {brows}
              </FreeFigure>
              <span>{t(`ai.persona.${persona}`)}</span>
            </Press>
          );
        })}
      </div>
      {settings.persona === 'custom' && (
        <>
          <TextField
            label={t('ai.customPlaceholder')}
            maxLength={MAX_LENGTH}
            value={settings.customPersona}
            invalid={refused !== ''}
            onChange={describe}
          />
          {refused && <Refusal category={refused} />}
        </>
      )}
    </div>
  );
}

import type { FocusEvent, KeyboardEvent, MouseEvent } from 'react';
import { DEFAULT_PET_NAME } from '../../../../shared/pet/look';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { isEnter } from '../kit/keys';
import { Tip } from '../kit/Tip';
import { useKeptFocus } from '../kit/useKeptFocus';
import type { Naming } from './useNaming';

const MAX = 24;

/** The name, and in its place the field for another. */
export function PetName({ naming }: { naming: Naming }) {
  const t = useT();
  const name = useTovrin((state) => state.petName);
  const { first, refused, end, keep, near } = naming;
  const { ref, ...kept } = useKeptFocus(first === null);
  const around = {
    ...near,
    ...kept,
    onBlur(event: FocusEvent) {
      kept.onBlur();
      near.onBlur(event);
    },
  };
  const press = (event: KeyboardEvent) => {
    if (isEnter(event)) keep();
    else if (event.key === 'Escape' && !event.nativeEvent.isComposing) end();
    else return;
    event.preventDefault();
  };
  /** The field keeps the keyboard while its buttons are pressed. */
  const stay = (event: MouseEvent) => event.preventDefault();
  const die = (
    <IconButton label={t('customize.randomName')} onClick={naming.roll} onMouseDown={first === null ? undefined : stay}>
      <Icon name="die" size={14} strokeWidth={2} />
    </IconButton>
  );
  return (
    <div ref={ref} className={`dress-name ${first === null ? '' : 'is-typed'}`} {...around}>
      {first === null ? (
        <>
          <Tip text={name} className="grid min-w-0">
            <b className="cut">{name}</b>
          </Tip>
          <IconButton label={t('customize.editName')} onClick={naming.begin} data-next>
            <Icon name="edit" size={14} />
          </IconButton>
          {die}
        </>
      ) : (
        <>
          <label className={`field ${refused ? 'is-wrong' : ''}`}>
            <input
              ref={naming.field}
              defaultValue={first}
              maxLength={MAX}
              placeholder={DEFAULT_PET_NAME}
              aria-label={t('customize.petName')}
              aria-invalid={refused || undefined}
              aria-describedby={refused ? 'name-refused' : undefined}
              onInput={naming.typed}
              onKeyDown={press}
            />
          </label>
          {die}
          <IconButton label={t('customize.saveName')} className="keep" onClick={keep} onMouseDown={stay}>
            <Icon name="check" size={14} strokeWidth={2.6} />
          </IconButton>
          {refused && (
            <p id="name-refused" role="alert">
              {t('customize.petNameBad')}
            </p>
          )}
        </>
      )}
    </div>
  );
}

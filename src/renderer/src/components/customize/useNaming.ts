import { type FocusEvent, useLayoutEffect, useRef, useState } from 'react';
import { isClean } from '../../../../shared/moderation/filter';
import { DEFAULT_PET_NAME } from '../../../../shared/pet/look';
import { randomPetName } from '../../../../shared/petNames/draw';
import { useTovrin } from '../../store/index';

export type Naming = ReturnType<typeof useNaming>;

/** The pet's name, while the user looks for another. A typed name stays in the field until it is kept or dropped. */
export function useNaming() {
  const field = useRef<HTMLInputElement>(null);
  /** The name with which the field begins; null while there is none. */
  const [first, setFirst] = useState<string | null>(null);
  /** It is nothing that others should read. */
  const [refused, setRefused] = useState(false);
  useLayoutEffect(() => {
    if (first !== null) field.current?.select();
  }, [first]);

  const end = () => {
    setFirst(null);
    setRefused(false);
  };
  return {
    field,
    first,
    refused,
    begin: () => setFirst(useTovrin.getState().petName),
    typed: () => setRefused(false),
    roll() {
      const { lang, petName } = useTovrin.getState();
      const { current: input } = field;
      const name = randomPetName(lang, input?.value ?? petName);
      if (input) input.value = name;
      else setFirst(name);
      setRefused(false);
    },
    /** Whether there is nothing left to type. */
    keep(): boolean {
      const { current: input } = field;
      if (!input) return true;
      const name = input.value.trim();
      if (!isClean(name)) {
        setRefused(true);
        input.focus();
        return false;
      }
      const { petName, setPetName } = useTovrin.getState();
      const next = name || DEFAULT_PET_NAME;
      if (next !== petName) setPetName(next);
      end();
      return true;
    },
    end,
    /**
     * For the controls that the keyboard may reach while a name is typed: the field with its buttons, and those that
     * keep it too. Leaving them drops the name; a look at another window does not.
     */
    near: {
      'data-names': true,
      onBlur({ relatedTarget }: FocusEvent) {
        if (document.hasFocus() && !relatedTarget?.closest('[data-names]')) end();
      },
    },
  };
}

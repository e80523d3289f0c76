/*
 * Reads the user's companions from the store; the shallow comparison keeps a newly built but equal
 * result from causing another drawing.
 */
import { useShallow } from 'zustand/react/shallow';
import { useTovrin } from './store/index';
import { type Companions, withWhom } from './store/withWhom';

export const useWithWhom = (): Companions => useTovrin(useShallow(withWhom));

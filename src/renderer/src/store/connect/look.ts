import { useTovrin } from '../index';
import { hideIdentities } from '../look';
import { endAll, quietly, type Source } from './source';

/** Sends the look that the account has not got yet as soon as the service may answer, or asks for that of another device. */
export const followLook: Source = () => {
  hideIdentities();
  const bringTogether = () => quietly(useTovrin.getState().applyAccountCustomization());
  return endAll(window.api.net.onServerOnline(bringTogether), window.api.system.onWake(bringTogether));
};

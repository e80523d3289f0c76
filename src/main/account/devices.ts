/*
 * Lists the devices of the account and signs one of them out. Both calls turn a failed reply into
 * a reason, each looking first at one status of its own (404 for the list, 422 for signing out)
 * and leaving the rest to `whyNot`. `isId` checks ids in both directions, those from the service
 * and those from the caller.
 */
import { DEVICE_PLATFORMS, type Device, type DeviceList, type DeviceSignOut } from '../../shared/account';
import { isRecord, list, text } from '../../shared/read';
import { SOCIAL } from '../service/forward';
import type { Ask, Reply } from './calls';

/** Where the account is signed in. */
export interface Devices {
  list(): Promise<DeviceList>;
  signOut(id: unknown): Promise<DeviceSignOut>;
}

export const createDevices = (ask: Ask): Devices => ({
  async list() {
    const reply = await ask({ path: '/api/account/devices', ...SOCIAL });
    if (reply.ok) return { ok: true, devices: list(reply.body.devices, readDevice) };
    return { ok: false, reason: reply.status === 404 ? 'unavailable' : whyNot(reply) };
  },
  async signOut(id) {
    if (!isId(id)) return { ok: false, reason: 'failed' };
    const reply = await ask({ method: 'DELETE', path: `/api/account/devices/${id}`, ...SOCIAL });
    // One that is gone is signed out.
    if (reply.ok || reply.status === 404) return { ok: true };
    return { ok: false, reason: reply.status === 422 ? 'current' : whyNot(reply) };
  },
});

/**
 * Lets 7 through but not 0, 1.5 or '7', so what lands in the path of the DELETE is plain digits.
 */
const isId = (value: unknown): value is number => Number.isSafeInteger(value) && Number(value) > 0;

function whyNot({ status, silence }: Reply) {
  if (status === 401 || silence === 'signedOut') return 'signed-out';
  return silence === 'network' || silence === 'timeout' ? 'offline' : 'failed';
}

/**
 * An entry without a usable id gives undefined as a whole; other gaps only blank their own field.
 */
function readDevice(said: unknown): Device | undefined {
  if (!isRecord(said) || !isId(said.id)) return undefined;
  return {
    id: said.id,
    name: text(said.name),
    platform: DEVICE_PLATFORMS.find((platform) => platform === said.platform) ?? null,
    lastUsedAt: text(said.last_used_at) || null,
    current: said.is_current === true,
  };
}

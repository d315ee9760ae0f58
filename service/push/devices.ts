import type { Person } from '../subjects/people/data';

export interface Device {
  readonly registration_id: string;
  readonly device_type: 'BROWSER' | 'PHONE';
  /** Whose it is. */
  readonly uid: string;
}

/** By their registration. Not part of the data: windows and phones stay where they are when that begins anew. */
const devices = new Map<string, Device>();

export const devicesOf = ({ uid }: Person): Device[] =>
  [...devices.values()].filter((device) => device.uid === uid);

/** Whoever had it before has it no more. */
export function registerDevice({ uid }: Person, fields: Record<string, unknown>): void {
  const registration_id = String(fields.registration_id ?? '');
  if (registration_id) {
    const device_type = fields.device_type === 'BROWSER' ? 'BROWSER' : 'PHONE';
    devices.set(registration_id, { registration_id, device_type, uid });
  }
}

export function forgetDevice({ uid }: Person, registration: unknown): void {
  const id = String(registration);
  if (devices.get(id)?.uid === uid) {
    devices.delete(id);
  }
}

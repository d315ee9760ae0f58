import type { Person } from '../subjects/people/data';

export interface Device {
  readonly registration_id: string;
  readonly device_type: 'BROWSER' | 'PHONE';
  /** Id of the user who gets the pushes of this device. */
  readonly uid: string;
}

/** Devices by registration id. A reset doesn't clear them, because windows and phones stay open. */
const devices = new Map<string, Device>();

export const devicesOf = ({ uid }: Person): Device[] =>
  [...devices.values()].filter((device) => device.uid === uid);

/** Registers the device for this user. Pushes for its former user no longer reach it. */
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

import { readStored } from '../../session/stored';
import type { Begun } from './plan-payment';
import type { ChosenPlan } from './subscription';

/** A payment of which nobody knows yet that it has failed, or that it is complete. */
export interface BegunPayment {
  readonly chosen: ChosenPlan;
  readonly begun: Begun;
}

/** The last digits of the card, and what lets a page act for its owner. */
const secrets = ['last4', 'secret'];

const keyFor = (organizationId: number) => `begunPayment.${organizationId}`;

/** Whoever reloads the page goes on with it: another one could charge the card again. */
export function keepBegun(organizationId: number, payment: BegunPayment): void {
  const text = JSON.stringify(payment, (key, value) => (secrets.includes(key) ? undefined : value));
  sessionStorage.setItem(keyFor(organizationId), text);
}

export const readBegun = (organizationId: number): BegunPayment | undefined =>
  readStored(keyFor(organizationId), sessionStorage);

export const forgetBegun = (organizationId: number): void =>
  sessionStorage.removeItem(keyFor(organizationId));

import { readStored } from '../../session/stored';
import type { Begun } from './plan-payment';
import type { ChosenPlan } from './subscription';

/** The card provider has accepted it, and the service has not handed over the plan yet. */
export interface AcceptedPayment {
  readonly chosen: ChosenPlan;
  readonly begun: Begun;
}

const keyFor = (organizationId: number) => `acceptedPayment.${organizationId}`;

/** Whoever reloads the page goes on with it: another one would charge the card again. */
export function keepAccepted(organizationId: number, payment: AcceptedPayment): void {
  sessionStorage.setItem(keyFor(organizationId), JSON.stringify(payment));
}

export const readAccepted = (organizationId: number): AcceptedPayment | undefined =>
  readStored(keyFor(organizationId), sessionStorage);

export const forgetAccepted = (organizationId: number): void =>
  sessionStorage.removeItem(keyFor(organizationId));

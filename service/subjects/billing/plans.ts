/*
 * Finds a plan by an id given as number or numeric text.
 */
import { refuse } from '../../requests/refusal';
import { StoredPlan, plans } from './first-data/plans';

export const planWithId = (wanted: unknown): StoredPlan =>
  plans.find(({ id }) => id === Number(wanted)) ??
  refuse('Questo piano non esiste.', "This plan doesn't exist.");

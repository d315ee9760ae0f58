import { refuse } from '../../requests/refusal';
import { registryItemWith } from './records';

/** Of records that come back whole. Each once. */
export const idsIn = (records: unknown): number[] =>
  Array.isArray(records) ? [...new Set(records.map((record) => Number(Object(record).id)))] : [];

export const registryItemIn = (boxId: number, id: number): number =>
  registryItemWith(id)?.boxId === boxId
    ? id
    : refuse(
        'Uno dei nomi scelti non è più in archivio.',
        'One of the chosen names is no longer in the registry.',
      );

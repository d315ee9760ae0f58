import { refuse } from '../../requests/refusal';
import { registryItemWith } from './records';

/** Returns the `id` of each record in a list from the client, without duplicates. */
export const idsIn = (records: unknown): number[] =>
  Array.isArray(records) ? [...new Set(records.map((record) => Number(Object(record).id)))] : [];

export const registryItemIn = (boxId: number, id: number): number =>
  registryItemWith(id)?.boxId === boxId
    ? id
    : refuse(
        'Uno dei nomi scelti non è più in archivio.',
        'One of the chosen names is no longer in the registry.',
      );

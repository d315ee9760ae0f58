import type {
  ImportResult,
  ItemsExtract,
  RolesExtract,
  RolesImportResult,
} from '../../../../src/contract/training';
import { kept } from '../../../data/kept';
import type { StoredRegistryItem } from '../data';

/** What a sheet would make of a registry. */
export interface Outcome {
  added: readonly StoredRegistryItem[];
  /** As they would become, those that are taken out among them. */
  changed: readonly StoredRegistryItem[];
  review: Omit<ItemsExtract, 'ref_id'> | Omit<RolesExtract, 'ref_id'>;
  /** What is told once all that has been done. */
  result: ImportResult | RolesImportResult;
}

/** It belongs to the app that asked for it. */
export interface Extraction extends Outcome {
  appUid: string;
  importType: string;
  fileName: string;
  /** The whole registry as the sheet was compared with it. */
  before: readonly StoredRegistryItem[];
  isDone?: true;
}

/** By their `ref_id`. */
export const extractions = kept(() => new Map<string, Extraction>());

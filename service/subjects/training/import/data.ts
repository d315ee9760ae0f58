import type {
  ImportResult,
  ItemsExtract,
  RolesExtract,
  RolesImportResult,
} from '../../../../src/contract/training';
import { kept } from '../../../data/kept';
import type { StoredRegistryItem } from '../data';

/** What importing a sheet would change in a registry. */
export interface Outcome {
  added: readonly StoredRegistryItem[];
  /** The changed items in their new state, including those to be removed. */
  changed: readonly StoredRegistryItem[];
  review: Omit<ItemsExtract, 'ref_id'> | Omit<RolesExtract, 'ref_id'>;
  /** Response to the request that confirms the import. */
  result: ImportResult | RolesImportResult;
}

/** A sheet that was read and compared. Only the app that sent it can confirm the import. */
export interface Extraction extends Outcome {
  appUid: string;
  importType: string;
  fileName: string;
}

/** By `ref_id`, with which the client confirms the import. */
export const extractions = kept(() => new Map<string, Extraction>());

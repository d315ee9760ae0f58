import { kept } from '../data/kept';

/** Its bytes are never copied: whoever takes them over, or puts parts together, refers to them. */
export interface StoredObject {
  content: Blob;
  tag: string;
  encoding?: string;
}

export interface PartedUpload {
  key: string;
  type: string;
  encoding?: string;
  parts: Map<number, StoredObject>;
  /** Tag of the object that the parts have become. */
  completed?: string;
}

/** Objects by key, and uploads in parts by their id. */
export const storage = kept(() => ({
  objects: new Map<string, StoredObject>(),
  partedUploads: new Map<string, PartedUpload>(),
}));

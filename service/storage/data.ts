import { kept } from '../data/kept';

/** An object of the storage. Its bytes are never copied, because everything made from a `Blob` shares them. */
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
  /** ETag of the finished object, once the parts have been joined. */
  completed?: string;
}

/** Objects by key, and uploads in several parts by upload id. */
export const storage = kept(() => ({
  objects: new Map<string, StoredObject>(),
  partedUploads: new Map<string, PartedUpload>(),
}));

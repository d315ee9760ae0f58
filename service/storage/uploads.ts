import { refuse } from '../requests/refusal';
import { storage } from './data';
import { foldersOf } from './identity-pool';
import { BUCKET } from './object-storage';
import { decodedPath, signerOf } from './signature';

/**
 * Returns an uploaded object of the user's own folder as a file. Later uploads to the same key don't change the file.
 */
export function takeOver(folder: string, key: unknown, filename: unknown): File {
  const name = String(filename);
  const stored = String(key).startsWith(folder) && storage().objects.get(String(key));
  return stored
    ? new File([stored.content], name, { type: stored.content.type })
    : refuse(
        `«${name}» non è tra i file caricati. Rimuovilo e caricalo di nuovo.`,
        `“${name}” isn't among the uploaded files. Remove it, then upload it again.`,
      );
}

/** Whether the signed URL is valid and opens the object with this key. */
export const opens = (address: unknown, key: unknown): boolean => signedKey(address)?.key === String(key);

/** Returns the object behind a signed URL, as the storage would: only from the folders of the user who signed it. */
export function opened(address: unknown): { key: string; content: Blob } | undefined {
  const { key = '', identity = '' } = signedKey(address) ?? {};
  const stored = storage().objects.get(key);
  const isTheirs = foldersOf(identity).some((folder) => key.startsWith(folder));
  return stored && isTheirs ? { key, content: stored.content } : undefined;
}

/** Returns `undefined` if the URL is not signed or has expired. */
function signedKey(address: unknown): { key: string; identity: string } | undefined {
  if (!URL.canParse(String(address))) {
    return undefined;
  }
  const url = new URL(String(address));
  const signer = signerOf({ method: 'GET', url: url.href, headers: new Headers({ host: url.host }) });
  const [, key] = decodedPath(url).split(`/${BUCKET}/`);
  return 'identity' in signer && key ? { key, identity: signer.identity } : undefined;
}

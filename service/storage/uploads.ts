import { refuse } from '../requests/refusal';
import { storage } from './data';
import { BUCKET } from './object-storage';
import { decodedPath, signerOf } from './signature';

/** What lies in one's own folder, as a file that no later upload of that name changes. */
export function takeOver(folder: string, key: unknown, filename: unknown): File {
  const name = String(filename);
  const stored = String(key).startsWith(folder) && storage().objects.get(String(key));
  return stored
    ? new File([stored.content], name, { type: stored.content.type })
    : refuse(
        `«${name}» non è tra i file che hai caricato. Toglilo, e caricalo di nuovo.`,
        `“${name}” is not among the files that you uploaded. Remove it, and upload it again.`,
      );
}

/** Whether the signed address still opens what was uploaded as this key. */
export function opens(address: unknown, key: unknown): boolean {
  if (!URL.canParse(String(address))) {
    return false;
  }
  const url = new URL(String(address));
  const signer = signerOf({ method: 'GET', url: url.href, headers: new Headers({ host: url.host }) });
  return 'identity' in signer && decodedPath(url).endsWith(`/${BUCKET}/${key}`);
}

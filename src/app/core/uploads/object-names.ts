/** Returns the key of a file in the object storage. `ownFolder` is the name of the user's own folder there. */
export type Naming = (file: File, ownFolder: string) => string;

/** Number in the name of the latest file. Each file gets a higher one. */
let lastNumber = 0;
const timedNames = new Set<string>();

/** Naming of files that are sent with a message: in the user's own folder, by the file's own name and a number. */
export const ownName: Naming = (file, ownFolder) => `${ownFolder}/${numbered(cleanedName(file.name))}`;

/**
 * Naming of files that belong to a record: in `folder`, with the current time in seconds. `base` replaces the file's
 * own name.
 */
export function timedName(folder: string, base?: string): Naming {
  return ({ name }) => {
    const [stem, extension] = split(name);
    const keyAt = (seconds: number) => `${folder}${base ?? encodeURIComponent(stem)}_${seconds}${extension}`;
    let seconds = Math.floor(Date.now() / 1000);
    // Take the next second if the name is already in use, for example by a file that was chosen together with this one.
    while (timedNames.has(keyAt(seconds))) {
      seconds += 1;
    }
    timedNames.add(keyAt(seconds));
    return keyAt(seconds);
  };
}

/** Removes characters that the service doesn't accept. */
export function cleanedName(name: string): string {
  const [stem, extension] = split(name);
  return stem.replace(/[`~!@#$%^&*()|+=?;:'",<>{}[\]\\/]/g, '') + extension || 'file';
}

/**
 * Adds the current time in milliseconds to the name. Phones give the same name to all photos, and a new one must not
 * overwrite an older one, even if that was uploaded from another device.
 */
function numbered(name: string): string {
  const [stem, extension] = split(name);
  lastNumber = Math.max(lastNumber + 1, Date.now());
  return `${stem} ${lastNumber}${extension}`;
}

/** Splits a file name before its last dot: "a.b.pdf" becomes "a.b" and ".pdf". */
function split(name: string): [string, string] {
  const dot = name.lastIndexOf('.');
  return dot < 0 ? [name, ''] : [name.slice(0, dot), name.slice(dot)];
}

/** The key of a file in the storage, for a user whose own folder has this name. */
export type Naming = (file: File, ownFolder: string) => string;

/** That of the latest file: each gets a higher one. */
let lastNumber = 0;
const timedNames = new Set<string>();

/** For what goes with a message: in the user's own folder, under the file's own name and a number. */
export const ownName: Naming = (file, ownFolder) => `${ownFolder}/${numbered(cleanedName(file.name))}`;

/** For what belongs to a record. `base` takes the place of the file's own name. */
export function timedName(folder: string, base?: string): Naming {
  return ({ name }) => {
    const [own, extension] = split(name);
    const keyAt = (seconds: number) => `${folder}${base ?? encodeURIComponent(own)}_${seconds}${extension}`;
    let seconds = Math.floor(Date.now() / 1000);
    // Several files may be chosen at once.
    while (timedNames.has(keyAt(seconds))) {
      seconds += 1;
    }
    timedNames.add(keyAt(seconds));
    return keyAt(seconds);
  };
}

/** Without the signs that the service does not take. */
export function cleanedName(name: string): string {
  const [own, extension] = split(name);
  return own.replace(/[`~!@#$%^&*()|+=?;:'",<>{}[\]\\/]/g, '') + extension || 'file';
}

/**
 * Phones call every photograph the same, and a second one must not take the place of the first, from whatever device of
 * the user it comes. So the number is the time.
 */
function numbered(name: string): string {
  const [own, extension] = split(name);
  lastNumber = Math.max(lastNumber + 1, Date.now());
  return `${own} ${lastNumber}${extension}`;
}

/** The extension is what follows the last dot, with it. */
function split(name: string): [string, string] {
  const dot = name.lastIndexOf('.');
  return dot < 0 ? [name, ''] : [name.slice(0, dot), name.slice(dot)];
}

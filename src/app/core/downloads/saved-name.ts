/** What is known about a file before its download. Either field may be empty. */
export interface Named {
  title: string;
  filename: string;
}

/** File extensions by content type. A file name without any extension of its type gets the first one. */
const endings: Record<string, string> = {
  'application/msword': 'doc',
  'application/vnd.ms-excel': 'xls',
  'application/vnd.ms-powerpoint': 'ppt',
  'application/vnd.openxmlformats-officedocument.presentationml.presentation': 'pptx',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet': 'xlsx',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document': 'docx',
  'application/octet-stream': '',
  'image/jpeg': 'jpg jpeg',
  'image/svg+xml': 'svg',
  'text/plain': 'txt',
  'video/quicktime': 'mov',
  'video/x-matroska': 'mkv',
  'video/x-msvideo': 'avi',
};

/** Matches a file extension, which must contain a letter: "Verbale 12.03" has no extension. */
const ENDING = /\.(\d*[a-z][a-z\d]{0,7})$/i;

/** Returns the extension of a file name in lower case: "pdf" for "Verbale.PDF". */
export const endingOf = (filename: string): string | undefined =>
  ENDING.exec(filename.trim())?.[1].toLowerCase();

/** Characters that file systems refuse, and invisible ones that could make a name look like another. */
const REFUSED = /[\s\p{C}\\/:*?"<>|]+/gu;

/**
 * Maximum length of a name in bytes. Most systems allow 255, which must include the extension and a number that the
 * browser may add.
 */
const LONGEST = 230;

/**
 * Returns the name under which a file is saved: its title, or else its file name, with an extension that fits the
 * content.
 */
export function savedName({ title, filename }: Named, contentType: string): string {
  const type = contentType.split(';')[0].trim();
  // A leading dot doesn't start an extension: ".env" is the whole name.
  const knownEnding = endingOf(filename.replace(/^\s*\./, ''));
  const fitting = knownEnding ? [knownEnding] : (endings[type] ?? type.split('/')[1] ?? '').split(' ');
  const name = clean(title) || clean(filename) || 'downloaded-file';
  const presentEnding = fitting.find((ending) => ending && name.toLowerCase().endsWith(`.${ending}`));
  const bare = presentEnding ? name.slice(0, -presentEnding.length - 1) : name;
  const ending = presentEnding ?? fitting[0];
  const short = clean(bare.slice(0, new TextEncoder().encodeInto(bare, new Uint8Array(LONGEST)).read));
  return ending ? `${short}.${ending}` : short;
}

/** Removes dots at the beginning, which would hide the file, and at the end, where some systems cut them off. */
const clean = (name: string): string => name.replace(REFUSED, ' ').replace(/^[ .]+|[ .]+$/g, '');

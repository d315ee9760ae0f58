/** What is known of a file before it has come. Either may be empty. */
export interface Named {
  title: string;
  filename: string;
}

/** The first ending is the one that is given. */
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

/** "Verbale 12.03" has none. */
const ENDING = /\.(\d*[a-z][a-z\d]{0,7})$/i;

/** "pdf" of "Verbale.PDF" */
export const endingOf = (filename: string): string | undefined =>
  ENDING.exec(filename.trim())?.[1].toLowerCase();

/** What file systems refuse, and what makes a name look like another one. */
const REFUSED = /[\s\p{C}\\/:*?"<>|]+/gu;

/** In bytes. Most systems take 255, of which the ending needs some, and a browser that counts up equal names. */
const LONGEST = 230;

/** The name that people know the file by, with the ending that opens it. */
export function savedName({ title, filename }: Named, contentType: string): string {
  const type = contentType.split(';')[0].trim();
  // ".env" is a name, and no ending.
  const own = endingOf(filename.replace(/^\s*\./, ''));
  const fitting = own ? [own] : (endings[type] ?? type.split('/')[1] ?? '').split(' ');
  const name = clean(title) || clean(filename) || 'downloaded-file';
  const has = fitting.find((ending) => ending && name.toLowerCase().endsWith(`.${ending}`));
  const bare = has ? name.slice(0, -has.length - 1) : name;
  const ending = has ?? fitting[0];
  const short = clean(bare.slice(0, new TextEncoder().encodeInto(bare, new Uint8Array(LONGEST)).read));
  return ending ? `${short}.${ending}` : short;
}

/** Neither hidden nor with an end that some systems cut off. */
const clean = (name: string): string => name.replace(REFUSED, ' ').replace(/^[ .]+|[ .]+$/g, '');

/*
 * Sorts files into images, videos and documents by name and MIME type, and gives each kind an
 * icon. `fileKind` looks the extension up in a table that is built once, when the module loads,
 * and falls back on the type if the table doesn't have it.
 */
import {
  mdiApplicationOutline,
  mdiCodeJson,
  mdiDatabaseOutline,
  mdiFileDocumentOutline,
  mdiFileExcelOutline,
  mdiFileImageOutline,
  mdiFileOutline,
  mdiFilePdfBox,
  mdiFilePowerpointOutline,
  mdiFileWordOutline,
  mdiFolderZipOutline,
  mdiLanguageHtml5,
  mdiLanguageJavascript,
  mdiMovieOutline,
} from '@mdi/js';

/** What a file is to those who share it. */
export interface FileKind {
  readonly name: 'image' | 'video' | 'document';
  readonly icon: string;
}

const image: FileKind = { name: 'image', icon: mdiFileImageOutline };
const video: FileKind = { name: 'video', icon: mdiMovieOutline };

/**
 * A key lists the extensions that share a kind, separated by spaces. It is split into one entry
 * for each, so `doc docx` becomes `doc` and `docx`. Extensions have to be in lower case here, as
 * `fileKind` looks them up that way.
 */
const byExtension = new Map<string, FileKind>(
  Object.entries({
    'jpg jpeg png bmp gif svg': image,
    'doc docx': document(mdiFileWordOutline),
    'xls xlsx': document(mdiFileExcelOutline),
    json: document(mdiCodeJson),
    zip: document(mdiFolderZipOutline),
    'ppt pptx': document(mdiFilePowerpointOutline),
    pdf: document(mdiFilePdfBox),
    txt: document(mdiFileDocumentOutline),
    sql: document(mdiDatabaseOutline),
    apk: document(mdiApplicationOutline),
    html: document(mdiLanguageHtml5),
    js: document(mdiLanguageJavascript),
    'mp4 mov wmv avi avchd mkv mpeg2 3gp wma f4v wav webm': video,
  }).flatMap(([extensions, kind]) => extensions.split(' ').map((extension) => [extension, kind] as const)),
);

/** A video is one by its name or its type. Otherwise a name that says something counts more than the type. */
export function fileKind({ name, type }: Pick<File, 'name' | 'type'>): FileKind {
  if (type.startsWith('video/')) {
    return video;
  }
  // Without a dot, `lastIndexOf` returns -1 and the whole name is taken: `README` becomes
  // `readme`, which the table doesn't have, so the type decides.
  const extension = name.slice(name.lastIndexOf('.') + 1).toLowerCase();
  return byExtension.get(extension) ?? (type.startsWith('image/') ? image : document(mdiFileOutline));
}

/**
 * Has to remain a function declaration: these are hoisted, so the table above can call it while
 * the module loads.
 */
function document(icon: string): FileKind {
  return { name: 'document', icon };
}

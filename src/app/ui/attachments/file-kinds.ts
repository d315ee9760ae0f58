import {
  mdiAndroid,
  mdiChartBox,
  mdiDatabase,
  mdiDropbox,
  mdiFile,
  mdiFileCadBox,
  mdiFileExcelBox,
  mdiFilePdfBox,
  mdiFilePowerpointBox,
  mdiFileWordBox,
  mdiFileXmlBox,
  mdiGoogleDrive,
  mdiImage,
  mdiLanguageHtml5,
  mdiLinkBox,
  mdiMicrosoftOnedrive,
  mdiMovie,
  mdiMusicBox,
  mdiTextBox,
  mdiZipBox,
} from '@mdi/js';

import type { Attachment } from '../../../contract/attachments';

/** Icon and colour of a file type, and how the viewer shows such files. */
export interface FileKind {
  readonly icon: string;
  /** CSS value such as `var(--vn-file-blue)`. */
  readonly colour: string;
  /** `paper` is a document that needs a document viewer. Absent if the file can only be downloaded. */
  readonly shownAs?: 'picture' | 'film' | 'paper';
}

type Colour = 'red' | 'orange' | 'amber' | 'green' | 'sky' | 'blue' | 'navy' | 'violet' | 'grey';

const kind = (icon: string, colour: Colour, shownAs?: FileKind['shownAs']): FileKind => ({
  icon,
  colour: `var(--vn-file-${colour})`,
  shownAs,
});

export const picture = kind(mdiImage, 'sky', 'picture');
export const film = kind(mdiMovie, 'orange', 'film');
export const other = kind(mdiFile, 'grey');

const byEnding = new Map(
  Object.entries({
    'png jpg jpeg gif bmp svg': picture,
    ai: kind(mdiImage, 'sky'),
    'avi mp4 mkv mov wmv avchd mpeg2 3gp f4v webm': film,
    // Users can upload WAV and WMA recordings as videos, and the viewer plays them like videos.
    'wav wma': kind(mdiMusicBox, 'green', 'film'),
    'mp3 ogg': kind(mdiMusicBox, 'green'),
    pdf: kind(mdiFilePdfBox, 'red', 'paper'),
    'doc docx pages rtf odt': kind(mdiFileWordBox, 'blue', 'paper'),
    // "xslx" and "xslm" are common misspellings.
    'xls xlsx xslx xslm ods csv': kind(mdiFileExcelBox, 'green', 'paper'),
    xlsm: kind(mdiFileExcelBox, 'green'),
    'ppt pptx odp': kind(mdiFilePowerpointBox, 'orange', 'paper'),
    txt: kind(mdiTextBox, 'grey'),
    'dwg dxf ifc rvt': kind(mdiFileCadBox, 'navy'),
    'zip gz gzip tar tgz rar 7z': kind(mdiZipBox, 'violet'),
    'xml json js conf pem': kind(mdiFileXmlBox, 'grey'),
    'html htm': kind(mdiLanguageHtml5, 'orange'),
    sql: kind(mdiDatabase, 'grey'),
    apk: kind(mdiAndroid, 'green'),
  }).flatMap(([endings, fileKind]) => endings.split(' ').map((ending) => [ending, fileKind] as const)),
);

const byType: Partial<Record<Attachment['type'], FileKind>> = {
  image: picture,
  'private-image': picture,
  'dropbox-image': picture,
  'googledrive-image': picture,
  'onedrive-image': picture,
  'video-file': film,
  youtube: film,
  vimeo: film,
  dropbox: kind(mdiDropbox, 'blue'),
  googledrive: kind(mdiGoogleDrive, 'amber'),
  onedrive: kind(mdiMicrosoftOnedrive, 'navy'),
  'power-bi': kind(mdiChartBox, 'amber'),
  weblink: kind(mdiLinkBox, 'violet'),
};

const kindEnding = (ending: string): FileKind | undefined => byEnding.get(ending.toLowerCase());

const kindIn = (filename: string): FileKind | undefined => kindEnding(/\.([^.]+)$/.exec(filename)?.[1] ?? '');

/** Returns the kind of a file by the extension in its name. */
export const kindNamed = (filename: string): FileKind => kindIn(filename) ?? other;

interface NamedFile {
  type: Attachment['type'];
  filename?: string;
  /** Extension of the uploaded file. It stays known if the user renames the file without an extension. */
  extension?: string;
}

/** Returns the kind of an attachment: by its type or, for uploaded files, by the extension. */
export const fileKind = ({ type, filename = '', extension = '' }: NamedFile): FileKind =>
  byType[type] ?? kindIn(filename) ?? kindEnding(extension) ?? other;

/** Returns the name to show for a file. Reports of the type `power-bi` have a title instead of a file name. */
export const fileTitle = ({
  type,
  title,
  filename,
}: {
  type: string;
  title?: string;
  filename?: string;
}): string => (type === 'power-bi' ? title : filename) || '';

import type { StoredDocument } from './data';
import { Page, papers } from './first-data/papers';
import { pdf } from './pdf';
import { storedFile } from './stored-files';

/** Returns the file of a document. Documents of the seed data are read from `service/files`, or generated as PDF. */
export function fileOf(document: Omit<StoredDocument, 'id'>): File {
  const { filename, source = filename, upload } = document;
  const kept = upload ?? storedFile(source);
  return kept
    ? new File([kept], filename, { type: kept.type })
    : new File([pdf(pagesOf(document))], filename.replace(/(\.pdf)?$/, '.pdf'), { type: 'application/pdf' });
}

/** Pages of a document from the seed data. Without a text in `papers`, it has one page with its name as title. */
export const pagesOf = ({ filename, source = filename }: Omit<StoredDocument, 'id'>): readonly Page[] =>
  papers.get(source) ?? [{ title: source.replace(/\.\w+$/, ''), text: [] }];

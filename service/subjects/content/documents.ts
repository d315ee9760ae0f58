import type { StoredDocument } from './data';
import { Page, papers } from './first-data/papers';
import { pdf } from './pdf';
import { storedFile } from './stored-files';

/** A document of the first data lies among the stored files, or is written when somebody opens it. */
export function fileOf(document: Omit<StoredDocument, 'id'>): File {
  const { filename, source = filename, upload } = document;
  const kept = upload ?? storedFile(source);
  return kept
    ? new File([kept], filename, { type: kept.type })
    : new File([pdf(pagesOf(document))], filename.replace(/(\.pdf)?$/, '.pdf'), { type: 'application/pdf' });
}

/** A document without a text among the papers has a single page, with its name. */
export const pagesOf = ({ filename, source = filename }: Omit<StoredDocument, 'id'>): readonly Page[] =>
  papers.get(source) ?? [{ title: source.replace(/\.\w+$/, ''), text: [] }];

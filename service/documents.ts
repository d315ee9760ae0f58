import type { StoredDocument } from './data/model';
import { Page, papers } from './data/papers';
import { pdf } from './pdf';
import { storedFile } from './stored-files';

/** A document of the first data lies among the stored files, or is written when somebody opens it. */
export function fileOf({ filename, upload }: StoredDocument): File {
  const name = filename.replace(/(\.pdf)?$/, '.pdf');
  return (
    upload ?? storedFile(filename) ?? new File([pdf(pagesOf(filename))], name, { type: 'application/pdf' })
  );
}

/** What nobody has written anything for consists of its name. */
export const pagesOf = (filename: string): readonly Page[] =>
  papers.get(filename) ?? [{ title: filename.replace(/\.\w+$/, ''), text: [] }];

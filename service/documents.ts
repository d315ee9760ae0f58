import type { StoredDocument } from './data/model';
import { pdfSaying } from './pdf';

/** A document of the first data is drawn from its name. */
export function fileOf({ filename, upload }: StoredDocument): File {
  const name = filename.replace(/(\.pdf)?$/, '.pdf');
  return upload ?? new File([pdfSaying(name)], name, { type: 'application/pdf' });
}

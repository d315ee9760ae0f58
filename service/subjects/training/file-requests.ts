/*
 * Serves, attaches and detaches the file of a training document. Both attaching requests get their
 * file from `givenFile`, which turns the body into one of three kinds of `CertificateFile`, and
 * then store it in `certificates`. The URLs in their replies come from `certificateRecord`, so
 * that they match what other requests show for the same document. Documents are looked up before
 * the file is taken, because taking over an upload is a step with effects of its own.
 */
import type { Certificate } from '../../../src/contract/training';
import { webAddress } from '../../requests/fields';
import { refuse } from '../../requests/refusal';
import type { Requests, SignedInAsk } from '../../requests/serve';
import { takeOver } from '../../storage/uploads';
import { fileOf } from '../content/documents';
import { itemsIn, maySee } from '../content/items';
import type { StoredBox } from '../boxes/data';
import type { Person } from '../people/data';
import { certificateIn, editableCertificate, readableCertificate } from './asked-certificate';
import { askedRegistry, editableCategories } from './asked-scope';
import { CertificateFile, certificates } from './data';
import { certificateRecord } from './records';

/** Files of training documents: an upload, a copy from the documents of the box, or a link. */
export const certificateFileRequests: Requests = {
  signedIn: {
    'GET kmxdata/certificates/:id/file': (ask) => {
      // A link is refused like a missing file, because it has only an address and nothing that
      // `fileOf` could deliver.
      const { file } = readableCertificate(ask);
      return file && file.upload_type !== 'external_link'
        ? fileOf(file)
        : refuse('Questo documento non ha un file.', 'This document has no file.');
    },

    'POST kmxdata/certificates/:id/file': (ask): Pick<Certificate, 'url' | 'upload_type'> => {
      const { certificate, box } = editableCertificate(ask);
      // The record is built from the result of the change, not from `certificate`, which was read
      // before the new file was attached.
      const { url, upload_type } = certificateRecord(
        certificates.change(certificate, { file: givenFile(ask, box) }),
      );
      return { url, upload_type };
    },

    // The URL has `false` in place of an id if one file is attached to several documents. The body lists them.
    'POST kmxdata/certificates/false/file': (ask): Pick<Certificate, 'url'>[] => {
      const { user, query, fields } = ask;
      const { box } = askedRegistry(user, query);
      const offered = editableCategories(user, box, query.doc_cat_id);
      // A body without a list counts as an empty list: no document changes and the reply is empty,
      // though `givenFile` still runs.
      const chosen = Array.isArray(fields.certificates) ? fields.certificates : [];
      // `Object(record)` turns `null` or a missing entry into an empty object, so that reading
      // `id` gives `undefined` instead of throwing. All lookups finish before the file is taken,
      // so one that throws leaves the upload where it is.
      const before = chosen.map((record) => certificateIn(offered, Object(record).id));
      // Called once for the whole list, since the body names a single upload. All chosen documents
      // then share this one object.
      const file = givenFile(ask, box);
      // `includes` compares by identity, so `before` must hold the stored objects themselves;
      // copies would match nothing.
      certificates.changeEach((one) => (before.includes(one) ? { ...one, file } : one));
      // `before` still holds the documents without the new file, so it is added again here. The
      // replies keep the order of the request, with one for each entry even if a document is
      // listed twice.
      return before.map((certificate) => ({ url: certificateRecord({ ...certificate, file }).url }));
    },

    'DELETE kmxdata/certificates/:id/file': (ask) => {
      certificates.change(editableCertificate(ask).certificate, { file: undefined });
      return { url: '' };
    },
  },
};

/**
 * Decides the kind of file from the body. The order of the tests matters: `RIDIRER` wins even if
 * `is_url_attachment` is also set, and whatever matches neither test is treated as an upload.
 */
function givenFile({ user, fields }: SignedInAsk, box: StoredBox): CertificateFile {
  const { file_path, file_name, upload_type, is_url_attachment } = fields;
  if (upload_type === 'RIDIRER') {
    return { upload_type, ...libraryFile(user, box, file_path) };
  }
  // Only the boolean `true` marks a link. The text "true" would fall through to the upload below.
  if (is_url_attachment === true) {
    return { upload_type: 'external_link', address: webAddress(file_path) };
  }
  // The folder contains the ids of the user and the box: for user 7 in box 501 it is
  // `cognito/kmxdata/7/501/`. The stored name is the one that `takeOver` returns, not `file_name`
  // as sent.
  const upload = takeOver(`cognito/kmxdata/${user.id}/${box.id}/`, file_path, file_name);
  return { upload_type: 'UPLOADED', filename: upload.name, upload };
}

/** Finds a file of the box by its URL. If the box deletes the file later, the training document keeps it. */
function libraryFile(user: Person, box: StoredBox, address: unknown) {
  // An address that ends in `/file/id/123` gives 123. Any other, including one with a query after
  // the number, gives `NaN`, which equals no id, so the search below finds nothing and the request
  // is refused.
  const id = Number(/\/file\/id\/(\d+)$/.exec(String(address))?.[1]);
  const item = itemsIn(box, false).find((one) => one.id === id && maySee(user, one));
  // An item that doesn't exist, one that the user may not see and one that isn't internal all get
  // the same refusal.
  return item?.type === 'internal'
    ? { filename: item.filename, source: item.source, upload: item.upload }
    : refuse(
        `Questo file non è tra i documenti di «${box.name}». Scegline un altro.`,
        `This file isn't among the documents of “${box.name}”. Choose another one.`,
      );
}

/*
 * Serves the list of training documents and creates, changes and deletes them. Writes first
 * establish the categories that the user may work in, then check every id and date against them or
 * the box, and touch `certificates` last, so a refusal leaves the stored documents as they were.
 * Listed documents get a freshly signed file URL, while a change answers with just the fields it
 * can affect.
 */
import { randomUUID } from 'node:crypto';

import type { Certificate } from '../../../src/contract/training';
import { newId } from '../../data/kept';
import { insistOn, refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { editableCertificate, editableDocType } from './asked-certificate';
import { idsIn, registryItemIn } from './asked-ids';
import { PAGED, askedRegistry, editableCategories } from './asked-scope';
import { StoredCertificate, certificates } from './data';
import { dayFrom } from './day-from';
import { listedCertificates } from './listed-certificates';
import { certificateRecord } from './records';
import { mayCreate } from './rights';

/** Lists, creates, changes and deletes training documents. `certificateFileRequests` handles their files. */
export const certificateRequests: Requests = {
  signedIn: {
    'GET kmxdata/certificates': (ask): { items: Certificate[]; total: number } => {
      insistOn(ask.query, 'env', ...PAGED);
      const { rows, total } = listedCertificates(ask);
      return { items: rows.map(signed), total };
    },

    'POST kmxdata/certificates': ({ user, query, fields }) => {
      // Here the app and box are named in the body, whereas the category still comes from the
      // query.
      const { box } = askedRegistry(user, fields);
      const offered = editableCategories(user, box, query.doc_cat_id, mayCreate);
      const itemIds = idsIn(fields.employees).map((id) => registryItemIn(box.id, id));
      const docTypeIds = idsIn(fields.courses).map((id) => editableDocType(offered, id).id);
      // An empty choice would create nothing and leave no first document for the reply.
      if (itemIds.length === 0 || docTypeIds.length === 0) {
        refuse(
          'Scegli almeno un nome e un tipo di documento.',
          'Choose at least one name and one document type.',
        );
      }
      const issuedOn = givenDay(fields.issued_on);
      const note = String(fields.note ?? '');
      // Creates one document for each pair of item and type: 2 items and 3 types give 6 documents,
      // sharing one date and note. The three of the first item come first.
      const created = itemIds.flatMap((itemId) =>
        docTypeIds.map((docTypeId) => ({
          id: newId(),
          itemId,
          docTypeId,
          issuedOn,
          note,
          externalSourceId: 0,
        })),
      );
      certificates.add(...created);
      // Describes the first document alone, even if several were created.
      return certificateRecord(created[0]);
    },

    'PATCH kmxdata/certificates/:id': (ask) => {
      const { certificate, box, offered } = editableCertificate(ask);
      // Each value in the body is an object with `field` and `value`. The whole list is translated
      // before anything is stored, so one unknown field refuses the other changes too.
      const changes: Partial<StoredCertificate>[] = Object.values(ask.fields).map((change) => {
        const { field, value } = Object(change);
        switch (field) {
          case 'course_id':
            // The new type must belong to the categories offered for this request, so naming one
            // category prevents a move to another.
            return { docTypeId: editableDocType(offered, Number(value)).id };
          case 'employee_id':
            return { itemId: registryItemIn(box.id, Number(value)) };
          case 'issued_on':
            return { issuedOn: givenDay(value) };
          case 'note':
            return { note: String(value ?? '') };
          default:
            return refuse('Questo campo non si può modificare.', "This field can't be changed.");
        }
      });
      // If a field appears twice, the later value wins.
      return changedFields(certificates.change(certificate, Object.assign({}, ...changes)));
    },

    'DELETE kmxdata/certificates/:id': (ask) => {
      const { certificate } = editableCertificate(ask);
      // Compares by identity, which works because `certificate` was found among these same rows.
      certificates.remove((other) => other === certificate);
    },
  },
};

/** What a change can alter. The file isn't part of the response. */
function changedFields(certificate: StoredCertificate): Partial<Certificate> {
  // The expiry date is included because it follows from the type and the issue date, so changing
  // either can shift it. Titles and names likewise follow the ids.
  const { course_id, course_title, issued_on, expires_on, note, ...rest } = certificateRecord(certificate);
  const { employee_id, employee_first_name, employee_last_name } = rest;
  return {
    course_id,
    course_title,
    employee_id,
    employee_first_name,
    employee_last_name,
    issued_on,
    expires_on,
    note,
  };
}

/**
 * A missing date becomes an empty string before it reaches `dayFrom`, and an unusable one is
 * refused instead of stored.
 */
const givenDay = (given: unknown): string =>
  dayFrom(String(given ?? '')) ??
  refuse("Questa data non esiste. Scegline un'altra.", "This date doesn't exist. Choose another one.");

/** Signs the URL of the file anew for each response. Links stay as people have written them. */
const signed = (certificate: Certificate): Certificate => {
  const { url, upload_type } = certificate;
  // A document without a URL is returned unchanged too, as there is nothing to sign.
  return url && upload_type !== 'external_link'
    ? { ...certificate, url: `${url}?signature=${randomUUID()}` }
    : certificate;
};

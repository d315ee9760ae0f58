/*
 * Finds the documents and document types that a request names, within the categories open to the
 * user. `askedRegistry` first settles the box, then `asked-scope` supplies the offered categories,
 * and the lookups here accept a record just when its type belongs to one of them. Changes start
 * from the categories the user may modify, reading from those the user may see.
 */
import { refuse } from '../../requests/refusal';
import type { SignedInAsk } from '../../requests/serve';
import type { StoredBox } from '../boxes/data';
import { askedCategories, askedRegistry, editableCategories } from './asked-scope';
import { StoredCategory, StoredCertificate, StoredDocType, certificates } from './data';
import { docTypeWith } from './records';

type Asked = Pick<SignedInAsk, 'user' | 'params' | 'query'>;

/** Finds the document that a request changes. The request also names its category, as `doc_cat_id`. */
export function editableCertificate({ user, params, query }: Asked): {
  certificate: StoredCertificate;
  box: StoredBox;
  offered: StoredCategory[];
} {
  const { box } = askedRegistry(user, query);
  // A missing `doc_cat_id` is refused here, while `-1` offers each category that the user may
  // modify.
  const offered = editableCategories(user, box, query.doc_cat_id);
  return { certificate: certificateIn(offered, params.id), box, offered };
}

/**
 * Ignores any category in the request and searches all that the user may see.
 */
export function readableCertificate({ user, params, query }: Asked): StoredCertificate {
  const { box } = askedRegistry(user, query);
  return certificateIn(askedCategories(user, box), params.id);
}

/**
 * A document in a category that isn't offered gets the same refusal as one that doesn't exist. The
 * type of each stored document must itself still exist, since `isIn` reads its category.
 */
export const certificateIn = (offered: readonly StoredCategory[], id: unknown): StoredCertificate =>
  certificates.all.find(
    (certificate) => certificate.id === Number(id) && isIn(offered, docTypeWith(certificate.docTypeId)!),
  ) ??
  refuse(
    'Questo documento non esiste più o non puoi accedervi.',
    "This document no longer exists, or you don't have access to it.",
  );

export const docTypeIn = (offered: readonly StoredCategory[], id: unknown): StoredDocType =>
  docTypeAmong(offered, id) ??
  refuse(
    'Questo tipo di documento non esiste più o non puoi accedervi.',
    "This document type no longer exists, or you don't have access to it.",
  );

/**
 * Differs from `docTypeIn` in its message, which suits a type picked in a form.
 */
export const editableDocType = (offered: readonly StoredCategory[], id: number): StoredDocType =>
  docTypeAmong(offered, id) ??
  refuse(
    'Uno dei tipi di documento scelti non appartiene a questa categoria.',
    "One of the chosen document types doesn't belong to this category.",
  );

function docTypeAmong(offered: readonly StoredCategory[], id: unknown): StoredDocType | undefined {
  const docType = docTypeWith(Number(id));
  return docType && isIn(offered, docType) ? docType : undefined;
}

export const isIn = (offered: readonly StoredCategory[], { categoryId }: StoredDocType): boolean =>
  offered.some(({ id }) => id === categoryId);

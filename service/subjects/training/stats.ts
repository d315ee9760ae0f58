/*
 * Turns what is stored about one item into the figures of a list row or into the lists of a detail
 * view. Both start from the same selection of needed doc types, held documents and attributes, cut
 * down to the offered categories, so row and detail agree if they get the same categories and day.
 * An absent day is passed on as undefined, which lets the default of each callee apply.
 */
import type { EmployeeStatsDetail, EmployeeStatsRow } from '../../../src/contract/training';
import { dateOf } from '../../data/days';
import { isIn } from './asked-certificate';
import { StoredCategory, StoredCertificate, StoredRegistry, StoredRegistryItem } from './data';
import { needsRecord } from './needs';
import { certificateRecord, docTypeWith } from './records';
import { attributesOfItem, certificatesOfItem, documentsToRenew, endsBy, standingsOf } from './standing';

/**
 * Whether the last valid day of a document is `day` or earlier, by default yesterday. `standingsOf` looks further
 * ahead: documents have to be renewed in the year in which they expire.
 */
const hasExpired = (certificate: StoredCertificate, day = dateOf('-1')): boolean => endsBy(certificate, day);

/**
 * The doc types that an item needs, its documents and its attributes, as far as they belong to the `offered`
 * categories.
 */
function standingIn(offered: readonly StoredCategory[], item: StoredRegistryItem, day?: string) {
  // Attributes carry their category themselves, while a held document is judged by the category of
  // its doc type. The day matters to the needs alone: held documents stay in the list even if they
  // have run out.
  return {
    needed: standingsOf(item, day).filter(({ docType }) => isIn(offered, docType)),
    held: certificatesOfItem(item).filter(({ docTypeId }) => isIn(offered, docTypeWith(docTypeId)!)),
    attributes: attributesOfItem(item).filter(({ categoryId }) =>
      offered.some(({ id }) => id === categoryId),
    ),
  };
}

export function statsRow(
  offered: readonly StoredCategory[],
  item: StoredRegistryItem,
  day?: string,
): EmployeeStatsRow {
  const { needed, held, attributes } = standingIn(offered, item, day);
  const lacking = needed.filter(({ isLacking }) => isLacking);
  // Counts needed doc types, not documents. With needed types 5 and 7 and documents of types 5, 5
  // and 9 the result is 1: the second document of type 5 adds nothing, type 9 isn't needed, and
  // type 7 has no document.
  const neededAmong = (documents: readonly StoredCertificate[]) => {
    const typeIds = new Set(documents.map(({ docTypeId }) => docTypeId));
    return needed.filter(({ docType }) => typeIds.has(docType.id)).length;
  };
  // The first issues to do are a part of remaining_courses, since both count the lacking types.
  // Missing files are counted over all held documents, whether their type is needed or not.
  return {
    user_id: item.id,
    first_name: item.first_name,
    last_name: item.last_name,
    total_roles: item.roleIds.length,
    total_designations: attributes.length,
    total_todo_primo_courses: lacking.filter(({ docType }) => docType.type === 'PRIMO CORSO').length,
    total_certificates: held.length,
    total_required_certificates: neededAmong(held),
    total_required_not_expired_certificates: neededAmong(held.filter((one) => !hasExpired(one, day))),
    total_expired_certificates: documentsToRenew(needed).length,
    total_upload_need: held.filter(({ file }) => !file).length,
    remaining_courses: lacking.length,
  };
}

export function statsDetail(
  { listMansione }: StoredRegistry,
  offered: readonly StoredCategory[],
  item: StoredRegistryItem,
  day?: string,
): EmployeeStatsDetail {
  const { needed, held, attributes } = standingIn(offered, item, day);
  // Roles follow the order of the registry, not that of the item, and ids that the registry
  // doesn't list drop out.
  const roles = listMansione.filter(({ id }) => item.roleIds.includes(id));
  // Several roles or attributes may exempt from the same type. The duplicates are merged by id at
  // the end, through a Map.
  const excluded = [...roles, ...attributes].flatMap(({ id }) => needsRecord(id, offered).exclude_courses);
  return {
    certificate: held.map((certificate) => {
      const { course_id, course_title, issued_on, expires_on, url } = certificateRecord(certificate);
      // The detail names just the first parent. A type without parents leaves it undefined.
      const [parent_course_id] = docTypeWith(course_id)!.parentIds;
      // Without a day this compares with yesterday, so a document whose last valid day is today
      // doesn't count as expired yet.
      const is_expired = hasExpired(certificate, day);
      return { id: course_id, title: course_title, issued_on, expires_on, is_expired, url, parent_course_id };
    }),
    remaining_courses: needed
      .filter(({ isLacking }) => isLacking)
      .map(({ docType: { id, title, required_by_law }, latest }) => ({
        id,
        title,
        required_by_law,
        is_expired: latest !== undefined && hasExpired(latest, day),
      })),
    mansioni: roles.flatMap((role) =>
      needsRecord(role.id, offered).courses.map(({ id, title }) => ({
        id,
        role_type: role.type,
        role_title: role.title,
        title,
      })),
    ),
    designation: attributes.flatMap((attribute) =>
      needsRecord(attribute.id, offered).courses.map(({ id, title }) => ({
        id,
        designation_title: attribute.title,
        title,
      })),
    ),
    excluded_courses: [...new Map(excluded.map(({ id, title }) => [id, { id, title }])).values()],
  };
}

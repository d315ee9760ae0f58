import type {
  ApiLogEntry,
  DocCategory,
  DocType,
  EmployeeSchemaView,
  ForgeAppChoice,
  Shop,
} from '../../../src/contract/training';
import { Rows } from '../../data/rows';
import type { StoredDocument } from '../content/data';
import { firstApiLog } from './first-data/api-log';
import { firstCategories, firstDocTypes } from './first-data/categories';
import { firstCertificates } from './first-data/certificates';
import { firstAttributes, firstNeeds } from './first-data/needs';
import { firstRegistries, firstRegistryItems } from './first-data/registries';

/** The list of people, or of things of one kind, that the training documents of a box are about. */
export interface StoredRegistry extends Pick<
  Required<EmployeeSchemaView>,
  'registryType' | 'modules' | 'lastImport'
> {
  readonly boxId: number;
  readonly listMansione: readonly StoredRole[];
  /** Kinds of roles besides ordinary ones, such as teams and shifts. `StoredRole.kindId` refers to them. */
  readonly roleKinds: readonly { readonly id: number; readonly title: string }[];
  /** Label of the button that creates an item, such as "Nuova opera". */
  readonly newItemLabel: string;
  /** Shops that the items belong to. The first one is linked to the box itself. */
  readonly shops: readonly Shop[];
  /** What is stored about each item besides its name. The keys are the field names in requests (`model`). */
  readonly fields: Readonly<Record<string, RegistryField>>;
  /** Ids of the groups of the box that take part in the training apps. */
  readonly groupIds: readonly number[];
  readonly modelApps: ForgeAppChoice;
}

export interface RegistryField {
  readonly label: string;
  /** Text if absent. Only an imported sheet can change a `hidden` field: no form shows it. */
  readonly type?: 'date' | 'hidden';
  readonly required?: boolean;
}

export type StoredRole = EmployeeSchemaView['listMansione'][number] & { readonly kindId?: number };

export interface StoredRegistryItem {
  readonly id: number;
  readonly boxId: number;
  /** The title, if the item is a thing. */
  readonly first_name: string;
  readonly last_name: string;
  /** 1: consultant, 2: employee. */
  readonly contracts?: readonly (1 | 2)[];
  readonly hasLeft?: boolean;
  readonly shopId?: number;
  readonly roleIds: readonly number[];
  /** Values of the registry's `fields`, by the same keys. */
  readonly texts: Readonly<Record<string, string>>;
}

export interface StoredCategory extends Omit<DocCategory, 'can_edit'> {
  readonly boxId: number;
  /** Rights of groups. Users who may edit the box have all rights anyway. */
  readonly rights: readonly { readonly groupId: number; readonly type: 'VIEW' | 'MODIFY' }[];
}

export interface StoredDocType extends Omit<DocType, 'parents'> {
  readonly categoryId: number;
  /** Whether new documents can't have this type any more. Lists that name the Oxel leave it out. */
  readonly isOld?: boolean;
  /** The first issues that an update renews, all of the same category. Empty for a first issue. */
  readonly parentIds: readonly number[];
}

/** An attribute lists the items that have it; roles are listed by the items instead (`roleIds`). */
export interface StoredAttribute {
  readonly id: number;
  readonly categoryId: number;
  readonly title: string;
  readonly itemIds: readonly number[];
}

/**
 * Items with this role need a document of this type or, if `isExempt`, don't need one whatever their other roles say.
 */
export interface StoredNeed {
  /** Id of a role or of an attribute. */
  readonly roleId: number;
  readonly docTypeId: number;
  readonly isExempt: boolean;
}

/** A training document. Its expiry date is calculated from `issuedOn` and the doc type. */
export interface StoredCertificate {
  readonly id: number;
  readonly itemId: number;
  readonly docTypeId: number;
  readonly issuedOn: string;
  readonly note: string;
  readonly file?: CertificateFile;
  readonly externalSourceId: number;
}

export interface StoredLogEntry extends ApiLogEntry {
  readonly boxId: number;
}

/** The file or link of a certificate. Several certificates can share one. */
export type CertificateFile =
  | { readonly upload_type: 'external_link'; readonly address: string }
  | (Omit<StoredDocument, 'id'> & { readonly upload_type: 'RIDIRER' | 'UPLOADED' });

export const registries = new Rows<StoredRegistry>(firstRegistries);
export const registryItems = new Rows<StoredRegistryItem>(firstRegistryItems);
export const categories = new Rows<StoredCategory>(firstCategories);
export const docTypes = new Rows<StoredDocType>(firstDocTypes);
export const attributes = new Rows<StoredAttribute>(firstAttributes);
export const needs = new Rows<StoredNeed>(firstNeeds);
export const certificates = new Rows<StoredCertificate>(firstCertificates);
export const apiLog = new Rows<StoredLogEntry>(firstApiLog);

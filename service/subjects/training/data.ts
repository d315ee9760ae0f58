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

/** What the documents of a box are about: people, or things of one kind. */
export interface StoredRegistry extends Pick<EmployeeSchemaView, 'registryType' | 'modules' | 'lastImport'> {
  readonly boxId: number;
  readonly listMansione: readonly StoredRole[];
  /** Beside roles themselves: teams, shifts and the like, which are had as a role is. */
  readonly roleKinds: readonly { readonly id: number; readonly title: string }[];
  /** What is said on the way to one more item. */
  readonly newItem: string;
  /** The box itself stands for the first one. */
  readonly shops: readonly Shop[];
  /** What is known of each item beside its name, by model. */
  readonly fields: Readonly<Record<string, RegistryField>>;
  /** Ids of the groups of the box that take part in the training apps. */
  readonly groupIds: readonly number[];
  readonly modelApps: ForgeAppChoice;
}

export interface RegistryField {
  readonly label: string;
  /** Absent: a text. Hidden ones come with a sheet, and are changed by no form. */
  readonly type?: 'date' | 'hidden';
  readonly required?: boolean;
}

export type StoredRole = EmployeeSchemaView['listMansione'][number] & { readonly kindId?: number };

export interface StoredRegistryItem {
  readonly id: number;
  readonly boxId: number;
  /** The title, where the registry holds no people. */
  readonly first_name: string;
  readonly last_name: string;
  /** 1 is a consultant, 2 an employee. */
  readonly contracts?: readonly (1 | 2)[];
  readonly hasLeft?: boolean;
  readonly shopId?: number;
  readonly roleIds: readonly number[];
  /** By the models of the registry's fields. */
  readonly texts: Readonly<Record<string, string>>;
}

export interface StoredCategory extends Omit<DocCategory, 'can_edit'> {
  readonly boxId: number;
  /** What groups may do here, beside those who may edit the box. */
  readonly rights: readonly { readonly groupId: number; readonly type: 'VIEW' | 'MODIFY' }[];
}

export interface StoredDocType extends Omit<DocType, 'parents'> {
  readonly categoryId: number;
  /** First issues of the same category. */
  readonly parentIds: readonly number[];
}

/** Whom it applies to is told here, and not by the registry. */
export interface StoredAttribute {
  readonly id: number;
  readonly categoryId: number;
  readonly title: string;
  readonly itemIds: readonly number[];
}

/** Whoever has the role needs a document of this type, or is exempted from it. */
export interface StoredNeed {
  /** Or that of an attribute. */
  readonly roleId: number;
  readonly docTypeId: number;
  readonly isExempt: boolean;
}

/** Its last day follows from its type. */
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

/** The same one can serve many certificates. */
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

import type { TextId } from './basics';

/** Type of the items in a registry, such as people (`EMPLOYEE`) or works of art. */
export type RegistryType = 'EMPLOYEE' | 'ARTPIECE' | 'PROJECT' | 'SEDE' | 'SOCIETA' | 'FORNITORI';

/** A category of documents. It has its own types of documents ("doc types") and its own access rights. */
export interface DocCategory {
  id: number;
  title: string;
  /** Whether the user may change documents, doc types and roles of this category. */
  can_edit: boolean;
}

export interface DocCategoriesReply {
  items: DocCategory[];
  registry_type?: RegistryType;
}

/** A document that an item of the registry has, such as the course certificate of a person. */
export interface Certificate {
  id: number;
  employee_id: number;
  /** First name of a person. In other registries, the title of the item. */
  employee_first_name: string;
  employee_last_name: string;
  course_id: number;
  course_title: string;
  shop_name: string;
  context_id: number;
  /** Date as "2026-03-05". */
  issued_on: string;
  /** Date as "2026-03-05". Empty if the document never expires. */
  expires_on: string;
  note: string;
  /** URL of the attached file. Empty if there is none. */
  url: string;
  /**
   * "RIDIRER": a file that the box already had. "external_link": `url` leads to another site. Any other value: an
   * upload.
   */
  upload_type: string;
  /** Id of the 3D model generated from the file. The model can be opened once `forge_status` is "READY". */
  forge_urn: string;
  forge_status: string;
  /** Above 0 if the document was imported from another system. */
  external_source_id: number;
}

/** Whether documents of a type are first issues ("PRIMO CORSO") or renewals ("AGGIORNAMENTO"). */
export type DocTypeKind = 'PRIMO CORSO' | 'AGGIORNAMENTO';

/** Reference to a doc type from another record. */
export interface NamedDocType {
  id: number;
  title: string;
  place_id: number;
}

export interface DocType {
  id: number;
  title: string;
  type: DocTypeKind;
  /** Doc types that this one renews, if it is a renewal ("AGGIORNAMENTO"). */
  parents: NamedDocType[];
  parent_course_id?: number;
  /** Years until a document of this type expires. 0: never. */
  expires_in: number;
  duration: number;
  target_percentage: number;
  target_area: 'AREA' | 'COMPANY' | 'ROLE' | 'SHOP';
  required_by_law: 0 | 1;
  reference: string;
  note: string;
  context_id: number;
  /** Unused: a separate request counts the people who still need this doc type. */
  course_todo: string;
}

export interface DocTypesReply {
  items: DocType[];
  total?: number;
  access_token_download?: string;
}

/** A role of people, or a category of other items. It determines which doc types they need. */
export interface Mansione {
  id: number;
  title: string;
  place_id: number;
  /** Doc types that this role requires. Some responses leave out an empty list. */
  courses?: NamedDocType[];
  /** Doc types that this role makes unnecessary. */
  exclude_courses?: NamedDocType[];
}

export interface MansioniReply {
  items: Mansione[];
  total?: number;
  /**
   * Types of groups, such as teams or shifts. If the user selects one above the list of roles, the list shows its
   * groups instead.
   */
  groups: { id: number; title: string }[];
  registry_type?: RegistryType;
}

/** An attribute of people or things. It works like a role, but also lists the items that have it. */
export interface Designation extends Mansione {
  employees?: NamedItem[];
}

export interface DesignationsReply {
  items: Designation[];
  total?: number;
  registry_type?: RegistryType;
}

/** A person or another item of the registry, as pickers and other records name it. */
export interface NamedItem {
  id: number;
  /** First name of a person. In other registries, the title of the item. */
  first_name: string;
  last_name: string;
  /** Distinguishes people with the same name. */
  tax_code?: string;
}

/**
 * An item in the list of the registry. Custom fields are further properties, named by the `model` of each
 * `EmployeeField`.
 */
export interface Employee extends NamedItem {
  contact_types: { contract_id: 1 | 2 }[];
  status: 'ACTIVE' | 'REMOVED';
}

export interface Shop {
  id: number;
  /** Code of the shop, such as "BG01". Other records refer to the shop by this code, as `shop_ref_id`. */
  ref_id: string;
  title: string;
}

export type RegistryModule = 'shop' | 'mansione' | 'designation' | 'contract_types' | 'group' | 'stats';

/** Schema of a registry: its columns, filters, forms and texts. */
export interface EmployeeSchemaView {
  registryType?: RegistryType;
  modules: RegistryModule[];
  listCol: string[];
  updateCol: string[];
  updateView: { model: string; label: string }[];
  /** Column headers for the preview of an import of roles. */
  updateRoleCol: { key: string; label: string }[];
  /** Profile fields that documents can be filtered by. */
  listProfile: { model: string; label: string }[];
  listMansione: { id: number; title: string; type: 'MANSIONE' | 'GROUP' }[];
  listDesignation?: { id: number; title: string }[];
  lastImport?: { file_name: string; created_on: string };
  /** Fields of the form that is uploaded together with a sheet of roles or groups. */
  module_schema?: Record<ImportModule, SchemaField[]>;
  newEmployeeSchema: NewEmployeeSchema;
  /** Labels for the list of people or things in the registry. The service sends them in Italian only. */
  registryView: { it: RegistryTexts };
}

/** Form that creates or edits an item of the registry. */
export interface NewEmployeeSchema {
  users: EmployeeField[];
  contact_types: { type: 'checkbox'; value: ContractTypeOption[] };
  status: Employee['status'];
}

export interface EmployeeField {
  /** Name of the field in `NewEmployee.new_user`. */
  key: string;
  /** Name of the field in an `Employee`. */
  model: string;
  placeholder: string;
  required: boolean;
  /** "text" and "date" are shown. Fields of any other type are hidden, but sent along. */
  type: string;
  value: string;
}

export interface ContractTypeOption {
  /**
   * Consultant ("consulente") or employee ("dipendente"). `Employee` has the `contract_id` 1 for consultants, 2 for
   * employees.
   */
  key: 'consulente' | 'dipendente';
  /** Key of this option in `NewEmployee.contract_type`. */
  value: string;
  label: string;
  selected: 0 | 1;
}

interface RegistryChoice {
  header: string;
  options: { id: TextId; title: string }[];
}

/** Labels of a registry's filters and of the button that creates an item. */
export interface RegistryTexts {
  search_type: RegistryChoice;
  search_mansione: { header: string };
  search_registry_status: RegistryChoice;
  /** The option with id "0" stands for all contract types. */
  search_contract_type: RegistryChoice;
  search_text: { header?: string };
  create_new_registry: { lable: string };
}

/** Titles of the tabs of the Records app. */
export interface RegistryTabs {
  tabs: {
    /** `id` is the `import_type` in the request that imports a sheet of items. */
    tab1: { id: TextId; title: string };
    tab2: { title: string; page_header: string };
    tab3: { title: string; page_header: string };
  };
  registry_type?: RegistryType;
}

/** Request body that creates or edits an item of the registry. */
export interface NewEmployee {
  new_user: { key: string; value: string }[];
  /** The selected contract types. */
  contract_type: { key: string; value: 1 }[];
  action: 'CREATE' | 'EDIT';
}

interface FieldOption {
  value: string;
  label: string;
}

/** A field of the form that is uploaded together with a sheet to import. */
export interface SchemaField {
  key: string;
  type: 'text' | 'hidden' | 'select';
  placeholder: string;
  /** Options of a "select", otherwise the text of the field, or `false` if it has none. */
  value?: string | number | false | FieldOption[] | Record<string, FieldOption>;
  selected?: string;
  disabled: boolean;
}

/** A group of the box. In a list of all groups, `kmx_enabled` may tell whether its members can use the training apps. */
export interface KmxGroupSetting {
  id: number;
  name: string;
  kmx_enabled?: boolean;
}

/** What an import assigns to the items of a registry: roles ("mansione") or groups. */
export type ImportModule = 'mansione' | 'group';

/**
 * Preview of an import. The service applies the changes when the client confirms `ref_id`. Confirming it again has no
 * effect.
 */
export interface ItemsExtract {
  ref_id: string;
  /** New items. Each has a text for every column named in `EmployeeSchemaView.updateCol`. */
  items: Record<string, string>[];
  total_count: number;
  updated_items: Record<string, string>[];
  removed_items: Record<string, string>[];
  total_count_removed: number;
}

/** Preview of an import of roles or group members. */
export interface RolesExtract {
  ref_id: string;
  updated_items: RoleAssignment[];
  removed_user_role?: RoleAssignment[];
}

export interface RoleAssignment {
  tax_code: string;
  user_name: string;
  role_list_title: string;
}

/** Result of a confirmed import. */
export interface ImportResult {
  total_count: number;
  updated_user_count: number;
  removed_user_count: number;
}

/** Result of an imported sheet of roles. An import of groups returns an `ImportResult`. */
export interface RolesImportResult {
  updated_user_role_count: number;
  removed_user_role_count: number;
}

/** How many documents an item of the registry has, and how many it needs. */
export interface EmployeeStatsRow {
  user_id: number;
  first_name: string;
  last_name: string;
  /** Number of roles and groups. */
  total_roles: number;
  /** Number of attributes. */
  total_designations: number;
  /**
   * Number of required doc types of the kind "PRIMO CORSO" (first issue) whose document is missing or has to be
   * renewed.
   */
  total_todo_primo_courses: number;
  /** Number of documents, whether required or not. */
  total_certificates: number;
  /** Number of required doc types with a document, even if it has expired. */
  total_required_certificates: number;
  total_required_not_expired_certificates: number;
  /**
   * Number of documents to renew: those that have expired or expire by `expiry_on`, a parameter of the request.
   * Default: the last day of this year.
   */
  total_expired_certificates: number;
  /** Number of documents without a file. */
  total_upload_need: number;
  /** Number of required doc types without a document, or whose document has to be renewed. */
  remaining_courses: number;
}

export interface EmployeeStatsReply {
  data: EmployeeStatsRow[];
  /** Only the first page is sure to tell it. */
  total?: number;
  /** Token in the URL of the downloadable report. Anyone who has it can read the report. */
  access_token_download?: string;
}

/**
 * The documents that an item of the registry has and needs. An absent list is empty. Each `id` is that of a doc type
 * and may occur more than once.
 */
export interface EmployeeStatsDetail {
  certificate?: {
    id: number;
    /** Title of the doc type. */
    title: string;
    issued_on: string;
    expires_on: string;
    is_expired: boolean;
    /** URL of the attached file. Empty if there is none. */
    url: string;
    /** Id of the doc type that this one renews. */
    parent_course_id?: number;
  }[];
  /**
   * Required doc types without a document, or whose document has to be renewed. `is_expired` is `true` if that document
   * has already expired.
   */
  remaining_courses?: { id: number; title: string; required_by_law: 0 | 1; is_expired: boolean }[];
  /** Doc types required by a role or a group: `role_title` requires `title`. */
  mansioni?: { id: number; role_type: 'MANSIONE' | 'GROUP'; role_title: string; title: string }[];
  /** Doc types required by an attribute: `designation_title` requires `title`. */
  designation?: { id: number; designation_title: string; title: string }[];
  /** Doc types that a role or attribute exempts the item from. */
  excluded_courses?: { id: number; title: string }[];
}

/**
 * How many people in a shop have the required document of one doc type. `actual_coverage_perc` is their share of the
 * people who need it, not of all people in the shop.
 */
export interface ShopCoverageRow {
  /** Id of the doc type. */
  id: number;
  title: string;
  actual_coverage_perc: number;
  /** Number of people who have the document. */
  actual_coverage_count: number;
  /** Empty or 0 if there is no target. */
  target_percentage: number | '' | null;
  target_area: DocType['target_area'];
  /** Ids of the doc types that count for the coverage: this one and its renewals. */
  updates: number[];
  shop_ref_id: string;
  /** Number of people in the shop. The same in all rows. */
  total_users: number;
}

/** Log entry: an external interface sent people who are not in the registry. */
export interface ApiLogEntry {
  id: number;
  /** Id of the doc type that the interface sent documents for. */
  course_id: number;
  created_on: string;
  json_output: { first_name: string; last_name: string; cf: string }[];
}

/** The connected apps that can show 3D models. Both fields are absent if there are none. */
export interface ForgeAppChoice {
  default_app?: { id: number; title: string };
  apps?: { id: number; title: string }[];
}

/** A type of registry (`key`) and its categories of documents, offered as filters. */
export interface KeltoTypeOption {
  key: string;
  list: { id: number; title: string }[];
}

/** A document that expires, from any registry. */
export interface KeltoGlobalRow {
  id: number;
  type: string;
  registry_title: string;
  doc_cat_title: string;
  doc_type_title: string;
  expires_on: string;
}

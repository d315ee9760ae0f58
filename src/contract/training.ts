/** What the registry of a box holds: people, or things of one kind. */
export type RegistryType = 'EMPLOYEE' | 'ARTPIECE' | 'PROJECT' | 'SEDE' | 'SOCIETA' | 'FORNITORI';

/** Documents are kept by category, each with doc types and rights of its own. */
export interface DocCategory {
  id: number;
  title: string;
  /** The user may change what is in it. */
  can_edit: boolean;
}

export interface DocCategoriesReply {
  items: DocCategory[];
  registry_type?: RegistryType;
}

/** One document: which item of the registry has it, of what type, since when and until when. */
export interface Certificate {
  id: number;
  employee_id: number;
  /** The title, where the registry holds no people. */
  employee_first_name: string;
  employee_last_name: string;
  course_id: number;
  course_title: string;
  shop_name: string;
  context_id: number;
  /** Days, as "2026-03-05". */
  issued_on: string;
  /** Empty: it never runs out. */
  expires_on: string;
  note: string;
  /** Of its file. Empty without one. */
  url: string;
  /** "RIDIRER": the box held the file before. "external_link": `url` leads out of here. Any other: it was uploaded. */
  upload_type: string;
  /** The 3D model that is made of the file; it can be seen when it is "READY". */
  forge_urn: string;
  forge_status: string;
  /** Above 0: it came from elsewhere. */
  external_source_id: number;
}

/** "PRIMO CORSO" is a first issue, "AGGIORNAMENTO" renews some of those. */
export type DocTypeKind = 'PRIMO CORSO' | 'AGGIORNAMENTO';

/** A doc type where another thing names it. */
export interface NamedDocType {
  id: number;
  title: string;
  place_id: number;
}

export interface DocType {
  id: number;
  title: string;
  type: DocTypeKind;
  /** What it renews. */
  parents: NamedDocType[];
  parent_course_id?: number;
  /** In years. 0: never. */
  expires_in: number;
  duration: number;
  target_percentage: number;
  target_area: 'AREA' | 'COMPANY' | 'ROLE' | 'SHOP';
  required_by_law: 0 | 1;
  reference: string;
  note: string;
  context_id: number;
  /** Says nothing: how many still need one is another request. */
  course_todo: string;
}

export interface DocTypesReply {
  items: DocType[];
  total: number;
  access_token_download: string;
}

/** What people are, or what kind things are of: whoever has this role needs documents of some types, and of others none. */
export interface Mansione {
  id: number;
  title: string;
  place_id: number;
  /** Those that it requires. */
  courses: NamedDocType[];
  /** Those that it exempts from. */
  exclude_courses: NamedDocType[];
}

export interface MansioniReply {
  items: Mansione[];
  total: number;
  /** Kinds that there are beside roles themselves. */
  groups: { id: number; title: string }[];
  registry_type?: RegistryType;
}

/** An attribute is like a role, and names those who have it. */
export interface Designation extends Mansione {
  employees: Employee[];
}

export interface DesignationsReply {
  items: Designation[];
  total: number;
  registry_type?: RegistryType;
}

/** One item of a registry. Beside these it has a text for every model of the registry's schema, such as a tax code. */
export interface Employee {
  id: number;
  /** The title, where the registry holds no people. */
  first_name: string;
  last_name: string;
  /** Tells people of one name apart. */
  tax_code?: string;
  contact_types: { contract_id: 1 | 2 }[];
  status: 'ACTIVE' | 'REMOVED';
}

export interface Shop {
  id: number;
  /** What others name it by. */
  ref_id: string;
  title: string;
}

export type RegistryModule = 'shop' | 'mansione' | 'designation' | 'contract_types' | 'group' | 'stats';

/** How a registry is shown. */
export interface EmployeeSchemaView {
  registryType: RegistryType;
  modules: RegistryModule[];
  listCol: string[];
  updateCol: string[];
  updateView: { model: string; label: string }[];
  /** Heads of the roles that an import brings. */
  updateRoleCol: { key: string; label: string }[];
  /** What documents can be looked for by, beside all else. */
  listProfile: { model: string; label: string }[];
  listMansione: { id: number; title: string; type: 'MANSIONE' | 'GROUP' }[];
  listDesignation: { id: number; title: string }[];
  lastImport: { file_name: string; created_on: string };
  /** What is asked with a sheet of roles or of groups. */
  module_schema: Record<'mansione' | 'group', SchemaField[]>;
  newEmployeeSchema: NewEmployeeSchema;
  /** They come in Italian alone. */
  registryView: { it: RegistryTexts };
}

/** The form that an item is created and changed in. */
export interface NewEmployeeSchema {
  users: EmployeeField[];
  contact_types: { type: 'checkbox'; value: ContractTypeOption[] };
  status: Employee['status'];
}

export interface EmployeeField {
  /** Its name in what is sent. */
  key: string;
  /** Its name in an `Employee`. */
  model: string;
  placeholder: string;
  required: boolean;
  /** Fields of any other type than "text" and "date" are sent without being shown. */
  type: string;
  value: string;
}

export interface ContractTypeOption {
  /** "consulente" is contract 1 of an `Employee`, "dipendente" is 2. */
  key: 'consulente' | 'dipendente';
  /** What names it in what is sent. */
  value: string;
  label: string;
  selected: 0 | 1;
}

interface RegistryChoice {
  header: string;
  options: { id: string; title: string }[];
}

/** What a registry calls its filters, and the button that creates an item. */
export interface RegistryTexts {
  search_type: RegistryChoice;
  search_mansione: { header: string };
  search_registry_status: RegistryChoice;
  /** "0" is all of them. */
  search_contract_type: RegistryChoice;
  search_text: { header: string };
  create_new_registry: { lable: string };
}

/** What the Records app is divided into. */
export interface RegistryTabs {
  tabs: {
    /** `id` is the kind of import. */
    tab1: { id: string; title: string };
    tab2: { title: string; page_header: string };
    tab3: { title: string; page_header: string };
  };
  registry_type?: RegistryType;
}

/** What an item of a registry is created or changed with. */
export interface NewEmployee {
  new_user: { key: string; value: string }[];
  /** Those that were chosen. */
  contract_type: { key: string; value: 1 }[];
  action: 'CREATE' | 'EDIT';
}

interface FieldOption {
  value: string;
  label: string;
}

/** One field of the form that goes with a sheet to import. */
export interface SchemaField {
  key: string;
  type: 'text' | 'hidden' | 'select';
  placeholder: string;
  /** Of a "select" what can be chosen, of others the text. */
  value: string | FieldOption[] | Record<string, FieldOption>;
  selected?: string;
  disabled: boolean;
}

/** A group of the box. Those that are enabled take part in the training apps. */
export interface KmxGroupSetting {
  id: number;
  name: string;
  kmx_enabled: boolean;
}

/** Beside the kind that a registry holds, which has the id of the first tab. */
export type ImportModule = 'mansione' | 'group';

/** What a sheet would change. The service does so once `ref_id` is confirmed, and only once. */
export interface ItemsExtract {
  ref_id: string;
  /** New ones, each with a text for every model of `updateCol`. */
  items: Record<string, string>[];
  total_count: number;
  updated_items: Record<string, string>[];
  removed_items: Record<string, string>[];
  total_count_removed: number;
}

/** The same for who has which role, or is in which group. */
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

/** What has come of a confirmed import. */
export interface ImportResult {
  total_count: number;
  updated_user_count: number;
  removed_user_count: number;
}

/** Of roles. Groups are told as items are. */
export interface RolesImportResult {
  updated_user_role_count: number;
  removed_user_role_count: number;
}

/** Where one item of the registry stands with its documents, all in whole numbers. */
export interface EmployeeStatsRow {
  user_id: number;
  first_name: string;
  last_name: string;
  /** Also groups. */
  total_roles: number;
  /** Attributes. */
  total_designations: number;
  /** First issues that it still needs. */
  total_todo_primo_courses: number;
  /** Documents that it has. */
  total_certificates: number;
  /** Doc types that it needs and has, also when they have run out. */
  total_required_certificates: number;
  total_required_not_expired_certificates: number;
  /** Documents to renew. */
  total_expired_certificates: number;
  /** Documents without a file. */
  total_upload_need: number;
  /** Doc types that it still needs. */
  remaining_courses: number;
}

export interface EmployeeStatsReply {
  data: EmployeeStatsRow[];
  total: number;
  /** Opens the report to whoever has it. */
  access_token_download?: string;
}

/** The same, named one by one. An absent list is an empty one. The ids are those of doc types, and can come twice. */
export interface EmployeeStatsDetail {
  certificate?: {
    id: number;
    /** Of its doc type. */
    title: string;
    issued_on: string;
    expires_on: string;
    is_expired: boolean;
    /** Empty without a file. */
    url: string;
    /** Its doc type renews this one. */
    parent_course_id?: number;
  }[];
  /** Doc types that it still needs. */
  remaining_courses?: { id: number; title: string; required_by_law: 0 | 1; is_expired: boolean }[];
  /** Which role or group requires which doc type. */
  mansioni?: { id: number; role_type: 'MANSIONE' | 'GROUP'; role_title: string; title: string }[];
  /** Which attribute does. */
  designation?: { id: number; designation_title: string; title: string }[];
  /** Doc types that it is exempted from. */
  excluded_courses?: { id: number; title: string }[];
}

/** How far the shop that a box stands for has come with one doc type. */
export interface ShopCoverageRow {
  /** Of the doc type. */
  id: number;
  title: string;
  actual_coverage_perc: number;
  /** How many are covered. */
  actual_coverage_count: number;
  /** Empty or 0: none is wanted. */
  target_percentage: number | '' | null;
  target_area: DocType['target_area'];
  /** Ids of the doc types whose documents count. */
  updates: number[];
  shop_ref_id: string;
  /** How many there are in the shop. The same in all rows. */
  total_users: number;
}

/** An outside interface has named people who are not in the registry. */
export interface ApiLogEntry {
  id: number;
  /** The doc type that it spoke of. */
  course_id: number;
  created_on: string;
  json_output: { first_name: string; last_name: string; cf: string }[];
}

/** Of the apps that show 3D models. Without any, all is missing. */
export interface ForgeAppChoice {
  default_app?: { id: number; title: string };
  apps?: { id: number; title: string }[];
}

/** A kind of registry, with its categories of documents. */
export interface KeltoTypeOption {
  key: string;
  list: { id: number; title: string }[];
}

/** A document that runs out, in whichever registry. */
export interface KeltoGlobalRow {
  id: number;
  type: string;
  registry_title: string;
  doc_cat_title: string;
  doc_type_title: string;
  expires_on: string;
}

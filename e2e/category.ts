import type { Certificate, DocCategory, DocType, Employee } from '../src/contract/training';
import type { Caller } from './callers';

/** Identifies a training app of a box in requests. The id of a box begins with the id of its Oxel. */
export const trainingApp = (box: number, app = '23'): string =>
  `env=production&context_id=${box}&place_id=${Math.floor(box / 100)}&app_uid=app-${app}-${box}`;

/** Requests all rows of a table on one page, the newest first. */
export const ALL_ROWS = 'sort=id&order=desc&page=1&per_page=10000';

/** Sends a user's requests for one document category of a box. */
export class Category {
  private constructor(
    private readonly caller: Caller,
    private readonly app: { context_id: number; app_uid: string },
    readonly id: number,
  ) {}

  static async open(title: string, caller: Caller, box: number): Promise<Category> {
    const app = { context_id: box, app_uid: `app-23-${box}` };
    const categories = await new Category(caller, app, -1).list<DocCategory>('category/list');
    return new Category(caller, app, categories.find((category) => category.title === title)!.id);
  }

  ask(method: string, path: string, body?: object) {
    const rows = method === 'GET' ? `&${ALL_ROWS}&type_id=mansione` : '';
    return this.caller.ask(method, `kmxdata/${path}?${this.scope}${rows}`, body);
  }

  async list<Row>(path: string): Promise<Row[]> {
    return (await this.ask('GET', path)).items;
  }

  async find<Row extends { title: string }>(path: string, title: string): Promise<Row> {
    return (await this.list<Row>(path)).find((row) => row.title === title)!;
  }

  createType(title: string, fields: object = {}): Promise<DocType> {
    const docType = { title, type: 'PRIMO CORSO', expires_in: 1, required_by_law: 0 };
    const home = { ...this.app, document_category_id: this.id };
    return this.ask('POST', 'courses', { ...docType, ...fields, ...home });
  }

  /** Creates a document, and returns it as it is listed: the response needn't tell its id. */
  async give(
    docType: Pick<DocType, 'id'>,
    employee: Pick<Employee, 'id'>,
    issued_on: string,
    note = '',
  ): Promise<Certificate> {
    const fields = { issued_on, note, employees: [employee], courses: [docType] };
    const reply = await this.ask('POST', 'certificates', { ...this.app, ...fields });
    const isIt = ({ course_id, employee_id }: Certificate) =>
      course_id === docType.id && employee_id === employee.id;
    return reply.error ? reply : (await this.list<Certificate>('certificates')).find(isIt)!;
  }

  get scope(): string {
    return `${trainingApp(this.app.context_id)}&doc_cat_id=${this.id}&doc_category_id=${this.id}`;
  }
}

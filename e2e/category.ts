import type { Certificate, DocCategory, DocType, Employee } from '../src/contract/training';
import type { Caller } from './callers';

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
    return this.caller.ask(method, `kmxdata/${path}?${this.scope}`, body);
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

  give(
    docType: Pick<DocType, 'id'>,
    employee: Pick<Employee, 'id'>,
    issued_on: string,
    note = '',
  ): Promise<Certificate> {
    const fields = { issued_on, note, employees: [employee], courses: [docType] };
    return this.ask('POST', 'certificates', { ...this.app, ...fields });
  }

  get scope(): string {
    const { context_id, app_uid } = this.app;
    return `env=production&context_id=${context_id}&app_uid=${app_uid}&doc_cat_id=${this.id}&doc_category_id=${this.id}`;
  }
}

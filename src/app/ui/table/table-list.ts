import type { Identified } from '../../core/merged';
import type { PagedList } from '../../core/paged-list';
import type { HeldList } from './held-list';

/** The lists that a table can show. `By` are the fields by which the rows can be sorted. */
export type TableList<Row extends Identified, By extends string = string> = (
  PagedList<Row> | HeldList<Row>
) & { choice(): { readonly by: By } };

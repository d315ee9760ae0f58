import type { Identified } from '../../core/merged';
import type { PagedList } from '../../core/paged-list';
import type { HeldList } from './held-list';

/** What a table shows. `By` is what its rows can be ordered by. */
export type TableList<Row extends Identified, By extends string = string> = (
  PagedList<Row> | HeldList<Row>
) & { choice(): { readonly by: By } };

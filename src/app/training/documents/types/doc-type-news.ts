import { Injectable } from '@angular/core';

import type { DocType } from '../../../../contract/training';
import { ListNews } from '../../list-news';

/** Tells all lists of doc types when one was created, changed or deleted. */
@Injectable({ providedIn: 'root' })
export class DocTypeNews extends ListNews<DocType> {}

import { Injectable } from '@angular/core';

import type { DocType } from '../../../../contract/training';
import { ListNews } from '../../list-news';

/** Notifies lists of created, changed and deleted doc types. */
@Injectable({ providedIn: 'root' })
export class DocTypeNews extends ListNews<DocType> {}

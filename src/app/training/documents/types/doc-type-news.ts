import { Injectable } from '@angular/core';

import type { DocType } from '../../../../contract/training';
import { ListNews } from '../../list-news';

/** What has become of doc types. */
@Injectable({ providedIn: 'root' })
export class DocTypeNews extends ListNews<DocType> {}

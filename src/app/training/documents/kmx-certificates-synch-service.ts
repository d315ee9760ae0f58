import { Injectable } from '@angular/core';

import type { Certificate } from '../../../contract/training';
import { ListNews } from '../list-news';

/** What has become of documents. */
@Injectable({ providedIn: 'root' })
export class KmxCertificatesSynchService extends ListNews<Certificate> {}

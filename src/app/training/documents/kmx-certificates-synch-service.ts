import { Injectable } from '@angular/core';

import type { Certificate } from '../../../contract/training';
import { ListNews } from '../list-news';

/** Notifies lists of created, changed and deleted documents. */
@Injectable({ providedIn: 'root' })
export class KmxCertificatesSynchService extends ListNews<Certificate> {}

import { Injectable } from '@angular/core';

import type { Certificate } from '../../../contract/training';
import { ListNews } from '../list-news';

/** Tells all lists of documents (certificates) when one was created, changed or deleted. */
@Injectable({ providedIn: 'root' })
export class KmxCertificatesSynchService extends ListNews<Certificate> {}

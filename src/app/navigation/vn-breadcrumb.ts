import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The way from the Oxel down to the open box. */
@Component({ selector: 'vn-breadcrumb', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class VnBreadcrumb {}

import { LowerCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnOfferingGroups } from '../offers/vn-offering-groups';

/** Settings tab: which groups may create products. */
@Component({
  selector: 'vn-product-rights',
  imports: [CapitalPipe, LowerCasePipe, TranslatePipe, VnOfferingGroups],
  template: `
    <section>
      <h2>{{ 'PHRASE.LABEL_722' | translate | lowercase | capital }}</h2>
      <vn-offering-groups>{{ 'PHRASE.LABEL_721' | translate }}</vn-offering-groups>
    </section>
  `,
  styleUrl: '../offers/rights.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnProductRights {}

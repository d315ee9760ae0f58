/*
 * Decides from `upload_type` and `url` how a document's file is opened. An external link becomes
 * an anchor to its web address in a new tab; any other file becomes a button that asks the service
 * for it on a click. `link` and `isKept` exclude each other, so at most one of the two is shown.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { Certificate } from '../../../contract/training';
import { webAddress } from '../../core/web-address';
import { OpenTrainingIds } from '../open-training-ids';
import { documentName } from './document-name';
import { KmxCertificatesService } from './kmx-certificates-service';

/**
 * Link or button that opens the file of a document, with the projected content as its label. Empty if there is no file.
 */
@Component({
  selector: 'vn-certificate-file',
  imports: [NgTemplateOutlet],
  template: `
    <ng-template #inside><ng-content /></ng-template>
    @let name = action() + ': ' + about();
    @if (link(); as address) {
      <a [class]="look()" target="_blank" rel="noopener noreferrer" [href]="address" [attr.aria-label]="name">
        <ng-container [ngTemplateOutlet]="inside" />
      </a>
    } @else if (isKept()) {
      <button
        type="button"
        [class]="look()"
        [attr.aria-label]="name"
        (click)="kmxCertificatesService.getCertificateFile(certificate(), appIds.copy())"
      >
        <ng-container [ngTemplateOutlet]="inside" />
      </button>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCertificateFile {
  /**
   * The template calls `copy` on each click, so the request gets the ids as they are then, not as
   * they were when the button was drawn.
   */
  protected readonly appIds = inject(OpenTrainingIds);
  protected readonly kmxCertificatesService = inject(KmxCertificatesService);

  readonly certificate = input.required<Certificate>();
  /** First part of the accessible name, such as "Download". The name of the document follows. */
  readonly action = input.required<string>();
  /**
   * The value is used directly as the CSS class of the link or button.
   */
  readonly look = input.required<'vn-icon-button' | 'vn-link'>();

  protected readonly about = computed(() => documentName(this.certificate()));
  private readonly isElsewhere = computed(() => this.certificate().upload_type === 'external_link');
  /**
   * If `webAddress` returns nothing for an external link, the button doesn't take over, since
   * `isKept` is false for such a document too. Nothing is shown then.
   */
  protected readonly link = computed(() =>
    this.isElsewhere() ? webAddress(this.certificate().url) : undefined,
  );
  protected readonly isKept = computed(() => !this.isElsewhere() && !!this.certificate().url);
}

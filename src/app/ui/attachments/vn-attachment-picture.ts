import { ChangeDetectionStrategy, Component, input, linkedSignal } from '@angular/core';

/** Picture that fills its container. The projected content is shown instead if there is no picture or loading fails. */
@Component({
  selector: 'vn-attachment-picture',
  template: `
    @if (shown(); as address) {
      <img alt="" loading="lazy" decoding="async" [src]="address" (error)="shown.set('')" />
    } @else {
      <ng-content />
    }
  `,
  styles: `
    :host {
      display: contents;
    }

    img {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAttachmentPicture {
  readonly address = input('');

  protected readonly shown = linkedSignal(() => this.address());
}

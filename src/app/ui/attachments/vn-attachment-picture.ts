import { ChangeDetectionStrategy, Component, input, linkedSignal } from '@angular/core';

/** Fills what it stands in. A picture that does not come leaves that as it is. */
@Component({
  selector: 'vn-attachment-picture',
  template: `
    @if (shown(); as address) {
      <img alt="" loading="lazy" decoding="async" [src]="address" (error)="shown.set('')" />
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

import { ChangeDetectionStrategy, Component, input, linkedSignal } from '@angular/core';

/** Fills what it stands in. Where no picture comes, it leaves that as it is, with what stands inside. */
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

import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/** The picture of a person or a place, or the initials of one that has none. The name stands beside it. */
@Component({
  selector: 'vn-avatar',
  template: `
    @if (image()) {
      <img alt="" loading="lazy" [src]="image()" />
    } @else {
      {{ initials() }}
    }
  `,
  styleUrl: './vn-avatar.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { 'aria-hidden': 'true' },
})
export class VnAvatar {
  readonly name = input.required<string>();
  readonly image = input('');

  protected readonly initials = computed(() =>
    this.name()
      .split(' ')
      .map((word) => word.charAt(0))
      .slice(0, 2)
      .join(''),
  );
}

import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/**
 * File name in a single line. Long names are shortened in the middle, since the end has the file type and often a
 * number. With `flex-wrap` set on this element, the end moves to a second line instead.
 */
@Component({
  selector: 'vn-file-name',
  template: `<span>{{ start() }}</span
    ><span class="end">{{ end() }}</span>`,
  styles: `
    :host {
      display: flex;
      min-width: 0;
      white-space: pre;
    }

    span {
      overflow: hidden;
      text-overflow: ellipsis;
    }

    .end {
      flex: none;
      max-width: 100%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFileName {
  readonly name = input.required<string>();

  /**
   * The name, split at the last space that has 8 to 18 characters behind it. Without such a space, it is split before
   * its last 10 characters.
   */
  private readonly parts = computed(
    () => /^(.*\s)(\S.{7,17})$/su.exec(this.name()) ?? /^(.*)(.{10})$/su.exec(this.name()),
  );
  protected readonly start = computed(() => this.parts()?.[1] ?? this.name());
  protected readonly end = computed(() => this.parts()?.[2] ?? '');
}

import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/**
 * One line that leaves out the middle of a long name: its ending says what it is, or which of several. Where the parent
 * sets `flex-wrap`, the ending has a line of its own.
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

  /** Cut before the last words; a name without any before its last letters. */
  private readonly parts = computed(
    () => /^(.*\s)(\S.{7,17})$/su.exec(this.name()) ?? /^(.*)(.{10})$/su.exec(this.name()),
  );
  protected readonly start = computed(() => this.parts()?.[1] ?? this.name());
  protected readonly end = computed(() => this.parts()?.[2] ?? '');
}

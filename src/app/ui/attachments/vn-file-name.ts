import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

const rightToLeft = /[\p{Script=Arabic}\p{Script=Hebrew}]/u;
const firstLetter = /\p{L}/u;
const lastLetter = /\p{L}(?=\P{L}*$)/u;

const isRightToLeft = (text: string, letter = firstLetter) => rightToLeft.test(letter.exec(text)?.[0] ?? '');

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
      // Names in Arabic or Hebrew begin at the right, but stay beside their icon.
      justify-content: left;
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
  host: { dir: 'auto' },
})
export class VnFileName {
  readonly name = input.required<string>();

  /**
   * The name, split at the last space that has 8 to 18 characters behind it. Without such a space, it is split before
   * its last 10 characters.
   */
  private readonly parts = computed(() => {
    const name = this.name();
    const parts = /^(.*\s)(\S.{7,17})$/su.exec(name) ?? /^(.*)(.{10})$/su.exec(name);
    return parts && isWithinForeignWords(parts) ? undefined : parts;
  });
  protected readonly start = computed(() => this.parts()?.[1] ?? this.name());
  protected readonly end = computed(() => this.parts()?.[2] ?? '');
}

/**
 * Whether a name is split within words that are read in the other direction than its beginning, such as Hebrew ones after
 * Italian ones. Each part is displayed by itself, so these words would change places.
 */
function isWithinForeignWords([name, start, end]: RegExpExecArray): boolean {
  const isBefore = isRightToLeft(start, lastLetter);
  return isBefore === isRightToLeft(end) && isBefore !== isRightToLeft(name);
}

import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  afterRenderEffect,
  inject,
  input,
  signal,
} from '@angular/core';

/** Shows as many of the projected elements as fit into one line, and the number of the others, such as "+3". */
@Component({
  selector: 'vn-one-line',
  template: `
    <ng-content />
    @if (left() > 0) {
      <span class="left">+{{ left() }}</span>
    }
  `,
  styleUrl: './vn-one-line.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOneLine {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /**
   * Data of all elements. When it changes, the elements are measured again. Of a long list, the parent needs to render
   * only as many elements as can fit.
   */
  readonly of = input.required<readonly unknown[]>();

  protected readonly left = signal(0);

  constructor() {
    afterRenderEffect(() => {
      this.of();
      this.fit();
    });
    const observer = new ResizeObserver(() => this.fit());
    afterNextRender(() => observer.observe(this.host));
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }

  private fit(): void {
    const items = ([...this.host.children] as HTMLElement[]).filter((child) => !child.matches('.left'));
    items.forEach(({ style }) => Object.assign(style, { display: '', flexShrink: '' }));
    const start = this.host.getBoundingClientRect().left;
    const ends = items.map((item) => item.getBoundingClientRect().right - start);
    const width = this.host.clientWidth;
    const count = this.of().length;
    if (items.length === count && (ends.at(-1) ?? 0) <= width) {
      this.left.set(0);
      return;
    }
    const counter = (String(count).length + 2) * 0.6 * parseFloat(getComputedStyle(this.host).fontSize);
    const shown = Math.max(1, ends.filter((end) => end <= width - counter).length);
    items.slice(shown).forEach((item) => (item.style.display = 'none'));
    // Even the first element may be too wide. It shrinks then.
    items[0].style.flexShrink = '1';
    this.left.set(count - shown);
  }
}

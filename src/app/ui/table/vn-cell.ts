import {
  Directive,
  EmbeddedViewRef,
  OnChanges,
  TemplateRef,
  ViewContainerRef,
  inject,
  input,
} from '@angular/core';

/**
 * Renders a row with a template. `NgTemplateOutlet` would wrap the context of each cell in a Proxy, which makes tables
 * slow.
 */
@Directive({ selector: '[vnCell]' })
export class VnCell<Row> implements OnChanges {
  private readonly place = inject(ViewContainerRef);
  private view?: EmbeddedViewRef<{ $implicit: Row }>;

  readonly vnCell = input.required<TemplateRef<{ $implicit: Row }>>();
  readonly vnCellRow = input.required<Row>();

  ngOnChanges(): void {
    if (this.view) {
      this.view.context.$implicit = this.vnCellRow();
      this.view.markForCheck();
    } else {
      this.view = this.place.createEmbeddedView(this.vnCell(), { $implicit: this.vnCellRow() });
    }
  }
}

/*
 * Draws the inputs for an item's texts on a form that the parent owns. It needs just the form's
 * values and fields, and keeps no state of its own.
 */
import { ChangeDetectionStrategy, Component, ElementRef, inject, input } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import type { Editing } from '../../ui/forms/editing';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import type { ItemValues } from '../content-service';

/** Fields for the title, description and file name of an item. */
@Component({
  selector: 'vn-item-fields',
  imports: [CapitalPipe, TranslatePipe, VnControl, VnField],
  templateUrl: './vn-item-fields.html',
  styles: `
    :host {
      display: grid;
      gap: 1rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnItemFields {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly form = input.required<Pick<Editing<ItemValues>, 'values' | 'fields'>>();

  /**
   * Focuses the first input in the order of the template. Call it only after the view has been
   * rendered, since it throws if there is no input yet.
   */
  focus(): void {
    this.host.querySelector('input')!.focus();
  }
}

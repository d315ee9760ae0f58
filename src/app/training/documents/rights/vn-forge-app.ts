import { ChangeDetectionStrategy, Component, ElementRef, inject, viewChild } from '@angular/core';

import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnField } from '../../../ui/forms/vn-field';
import { VnLoading } from '../../../ui/vn-loading';
import { ForgeApp } from './forge-app';

/** Field to choose the app that shows the 3D models of the box: one that is registered at the external viewer. */
@Component({
  selector: 'vn-forge-app',
  imports: [TranslatePipe, VnControl, VnField, VnLoading],
  templateUrl: './vn-forge-app.html',
  styleUrls: ['./words.scss', './vn-forge-app.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnForgeApp {
  private readonly select = viewChild<ElementRef<HTMLElement>>('select');

  protected readonly app = inject(ForgeApp);

  constructor() {
    this.app.load();
  }

  /** Moves the focus to the field for the app, since the retry button disappears at once. */
  protected retry(): void {
    this.select()?.nativeElement.focus();
    void this.app.retry();
  }
}

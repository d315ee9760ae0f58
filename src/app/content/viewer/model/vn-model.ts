/*
 * Opens the model in the element `place` of the template, and opens again whenever the `model`
 * input changes. The effect hands the work to `opening`, which supplies the abort signal that
 * `openModel` obeys. Failures pass through `fromElsewhere` together with a translated message.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  effect,
  inject,
  input,
  untracked,
  viewChild,
} from '@angular/core';

import type { ViewedModel } from '../../../core/broadcaster';
import { Loading } from '../../../core/loading';
import { fromElsewhere } from '../../../session/failure-styles';
import { ENVIRONMENT_GLOBALS } from '../../../startup/environment-globals';
import { Translations } from '../../../startup/translations';
import { VnLoading } from '../../../ui/vn-loading';
import { openModel } from './open-model';

/** A 3D model in an external viewer, whose script is loaded from a configured folder. */
@Component({
  selector: 'vn-model',
  imports: [VnLoading],
  templateUrl: './vn-model.html',
  styleUrls: ['../slides/slide.scss', './vn-model.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnModel {
  private readonly folder = inject(ENVIRONMENT_GLOBALS).MODEL_VIEWER;
  private readonly translations = inject(Translations);
  private readonly place = viewChild.required<ElementRef<HTMLElement>>('place');

  readonly model = input.required<ViewedModel>();

  protected readonly opening = new Loading<void>();

  constructor() {
    effect(() => {
      // Both signals are read here, outside `untracked`, so that the effect depends on them.
      const [place, model] = [this.place().nativeElement, this.model()];
      // Signals that are read while the request starts must not become dependencies, or their
      // changes would open the model again.
      untracked(() => this.opening.ask((abortSignal) => this.open(place, model, abortSignal)));
    });
  }

  private open(place: HTMLElement, model: ViewedModel, abortSignal: AbortSignal): Promise<void> {
    return fromElsewhere(
      openModel(place, model, this.folder, abortSignal),
      this.translations.get('MISC.MODEL_NOT_OPENED'),
    );
  }
}

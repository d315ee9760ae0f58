import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterRenderEffect,
  computed,
  inject,
  input,
  viewChild,
} from '@angular/core';

import type { ContentItem, ReportAccess } from '../../../../contract/attachments';
import { Loading } from '../../../core/loading';
import { RequestFailure, loaded } from '../../../session/failure-styles';
import { ENVIRONMENT_GLOBALS } from '../../../startup/environment-globals';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { VnLoading } from '../../../ui/vn-loading';
import { embedReport } from './embed-report';
import { hindrance } from './hindrance';

/** A business report, which its own service draws. */
@Component({
  selector: 'vn-report',
  imports: [TranslatePipe, VnLoading],
  templateUrl: './vn-report.html',
  styleUrl: './vn-report.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnReport {
  readonly item = input.required<ContentItem>();

  private readonly viewer = inject(ENVIRONMENT_GLOBALS).REPORT_VIEWER;
  private readonly translations = inject(Translations);
  private readonly place = viewChild.required<ElementRef<HTMLElement>>('place');
  private readonly access = computed(() => this.item().pbi);

  protected readonly hindrance = computed(() => hindrance(this.access(), this.viewer));
  protected readonly showing = new Loading<void>();

  constructor() {
    afterRenderEffect(() => {
      const access = this.access();
      if (access && !this.hindrance()) {
        void this.showing.ask((left) => this.show(access, left));
      }
    });
  }

  private async show(access: ReportAccess, left: AbortSignal): Promise<void> {
    const library = await loaded(import('powerbi-client'), this.translations.get('NOTIFICATIONS.ON_ERROR'));
    if (!left.aborted) {
      await embedReport(library, this.place().nativeElement, access, left).catch(tell);
    }
  }
}

/** The library throws its reasons in words as well. */
function tell(reason: Error | RequestFailure): never {
  throw reason instanceof Error ? ({ error: reason.message } satisfies RequestFailure) : reason;
}

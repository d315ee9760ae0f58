import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  output,
  untracked,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { mdiChevronRight } from '@mdi/js';

import type { Box, Message } from '../../../contract/records';
import { appAddress } from '../../core/app-address';
import { AppNamePipe } from '../../core/app-name-pipe';
import { Loading } from '../../core/loading';
import { TranslatePipe } from '../../startup/translate-pipe';
import { BoxApps } from '../../stores/box-apps';
import { MessageService } from '../../stores/message-service';
import { PlcsExplSrv } from '../../stores/plcs-expl-srv';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { VnMessageRow } from '../../ui/vn-message-row';
import type { Place } from './exploration';

const MESSAGES = 15;

/** What is going on in a box, and the ways into its apps. */
@Component({
  selector: 'vn-navigation-preview',
  imports: [AppNamePipe, RouterLink, TranslatePipe, VnIcon, VnLoading, VnMessageRow],
  templateUrl: './vn-navigation-preview.html',
  styleUrl: './vn-navigation-preview.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNavigationPreview {
  private readonly boxApps = inject(BoxApps);
  private readonly messageService = inject(MessageService);
  private readonly plcsExplSrv = inject(PlcsExplSrv);

  /** From the Oxel down to the box. */
  readonly path = input.required<readonly Place[]>();
  /** A box further up. */
  readonly chosen = output<Place>();
  /** By a link into the box. */
  readonly left = output();

  protected readonly id = computed(() => this.path().at(-1)!.id);
  protected readonly box = new Loading<Box>();
  protected readonly apps = computed(() => {
    const box = this.box.answer();
    return box && this.boxApps.of(box);
  });
  protected readonly messages = new Loading<readonly Message[]>();
  protected readonly next = mdiChevronRight;

  constructor() {
    effect(() => {
      const id = this.id();
      untracked(() => {
        this.box.clear();
        this.messages.clear();
        void this.box.ask(() => this.plcsExplSrv.getBox(id));
        this.showMessages();
      });
    });
  }

  /** Older ones stand behind those that are shown. */
  protected showMessages(shown: readonly Message[] = []): void {
    const query = {
      id: this.id(),
      per_page: MESSAGES,
      ...(shown.length > 0 && { last_id: shown.at(-1)!.id }),
    };
    void this.messages.ask(async () => [...shown, ...(await this.messageService.get(query))]);
  }

  protected address(uri: string): (string | number)[] {
    return appAddress(this.id(), uri);
  }
}

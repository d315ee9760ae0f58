import { Injectable, computed, inject, linkedSignal, signal } from '@angular/core';

import type { ForgeAppChoice } from '../../../../contract/training';
import { ChangeOnce } from '../../../core/change-once';
import { Loading } from '../../../core/loading';
import { Translations } from '../../../startup/translations';
import { backgroundSending } from '../../../ui/dialogs/background-sending';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { OpenTrainingIds } from '../../open-training-ids';
import { ForgeAppsService } from './forge-apps-service';

interface AppChange {
  readonly id: number;
  readonly reset: 'YES' | 'NO';
  /** Sends the choice. A second request would process all models again. */
  readonly once: ChangeOnce<number>;
}

/**
 * Selects the app that shows the 3D models of a box: one that is registered at the external viewer, with a key of its
 * own. This object lives as long as the page, so that saving continues while the user looks at another tab.
 */
@Injectable()
export class ForgeApp {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly forgeAppsService = inject(ForgeAppsService);
  private readonly appIds = inject(OpenTrainingIds).copy();
  private readonly translations = inject(Translations);

  readonly loading = new Loading<ForgeAppChoice>();
  readonly saving = backgroundSending(() => this.translations.get('TRAINING.MODEL_APP'));
  readonly saved = linkedSignal(() => this.loading.answer()?.default_app);
  /** The app that the user has picked, while a dialog asks whether to process existing models again. */
  private readonly picked = signal<number | undefined>(undefined);
  /** The latest choice, until it is saved. Earlier choices that were not sent yet are skipped. */
  private readonly wanted = signal<AppChange | undefined>(undefined);
  readonly shown = computed(() => this.picked() ?? this.wanted()?.id ?? this.saved()?.id);

  private failed?: AppChange;

  load(): void {
    if (!this.wanted()) {
      void this.loading.ask(() => this.forgeAppsService.getAppList(this.appIds));
    }
  }

  /**
   * Asks whether to process existing models again. Both answers save the choice; closing the dialog without an answer
   * cancels it.
   */
  async choose(id: number): Promise<void> {
    this.picked.set(id);
    const answer = await this.dialogBoxService.showGenericDialog({
      title: '',
      message: this.translations.get('PHRASE.LABEL_8057'),
      cancelLabel: this.translations.get('PHRASE.LABEL_8058'),
      buttonAlign: 'end',
      showIcon: true,
      isFinal: true,
    });
    this.picked.set(undefined);
    if (answer !== undefined) {
      await this.save({ id, reset: answer ? 'YES' : 'NO', once: this.changeTo(id) });
    }
  }

  async retry(): Promise<void> {
    await this.save(this.failed!);
  }

  private changeTo(id: number): ChangeOnce<number> {
    return new ChangeOnce({
      look: async () => (await this.forgeAppsService.getAppList(this.appIds)).default_app?.id ?? 0,
      hasArrived: (now, before) => (before === id ? undefined : now === id),
    });
  }

  private async save(change: AppChange): Promise<void> {
    this.wanted.set(change);
    if (this.saving.underWay()) {
      return;
    }
    // Ignore the answer to a running request, which would restore the last saved app.
    this.loading.drop();
    for (let wanted = this.wanted(); wanted; wanted = this.wanted()) {
      const { id, reset, once } = (this.failed = wanted);
      await this.saving.run(async () => {
        const apps = this.loading.answer()?.apps ?? [];
        const reply = await once.run(() => this.forgeAppsService.updateAppList(this.appIds, id, reset));
        this.saved.set(reply?.default_app ?? apps.find((app) => app.id === id));
      });
      this.wanted.update((latest) => (latest === wanted ? undefined : latest));
    }
    if (this.saving.failure()) {
      // The service may have saved the choice despite the failure, so load it again.
      this.load();
    }
  }
}

import { Location } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';

import type { ServiceProvider } from '../../../contract/store';
import { Loading } from '../../core/loading';
import { Sending } from '../../core/sending';
import { StateRouter } from '../../session/state-router';
import { addressOf } from '../../session/states';
import { keepTargetState } from '../../session/target-state';
import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey, Translations } from '../../startup/translations';
import { beginStepsAtTop } from '../../ui/begin-steps-at-top';
import { askBeforeLeaving } from '../../ui/dialogs/ask-before-leaving';
import { VnChangedValues } from '../../ui/forms/vn-changed-values';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { CapitalPipe, capital } from '../../ui/text/capital-pipe';
import { VnLoading } from '../../ui/vn-loading';
import { VnStepper } from '../../ui/vn-stepper';
import { SellerEditing } from './seller-editing';
import { hasGaps, lacksAuthority } from './seller-gaps';
import { DONE, LAST, PROFILE, TYPE, stepsOf } from './seller-steps';
import { ServiceProviderService } from './service-provider-service';
import { IdentityScan } from './steps/identity-scan';
import { VnIdentityDocument } from './steps/vn-identity-document';
import { VnOrganizationDetails } from './steps/vn-organization-details';
import { VnSellerAddress } from './steps/vn-seller-address';
import { VnSellerBirth } from './steps/vn-seller-birth';
import { VnSellerIban } from './steps/vn-seller-iban';
import { VnSellerNames } from './steps/vn-seller-names';
import { VnSellerProfile } from './steps/vn-seller-profile';
import { VnSellerType } from './steps/vn-seller-type';
import { VnSellerSaved } from './vn-seller-saved';
import { forgetWayBack, wayBackWith } from './way-back';

/** Wizard that creates or edits a seller. */
@Component({
  selector: 'vn-service-provider',
  imports: [
    CapitalPipe,
    TranslatePipe,
    VnChangedValues,
    VnIdentityDocument,
    VnLoading,
    VnOrganizationDetails,
    VnSaveBar,
    VnSellerAddress,
    VnSellerBirth,
    VnSellerIban,
    VnSellerNames,
    VnSellerProfile,
    VnSellerSaved,
    VnSellerType,
    VnStepper,
  ],
  templateUrl: './vn-service-provider.html',
  styleUrl: './vn-service-provider.scss',
  providers: [IdentityScan],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnServiceProvider {
  private readonly location = inject(Location);
  private readonly scan = inject(IdentityScan);
  private readonly service = inject(ServiceProviderService);
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);
  private readonly profile = viewChild(VnSellerProfile);

  /** Route parameter: id of the seller to edit. Absent for a new one. */
  readonly id = input<string>();
  /** Query parameter: number of the current step. Each step is an entry in the browser's history. */
  readonly step = input<string>();

  protected readonly seller = new Loading<ServiceProvider>();
  protected readonly editing = new SellerEditing(this.seller.answer, () => this.profile()?.isBusy() ?? false);
  protected readonly saving = new Sending();
  private readonly isLeft = askBeforeLeaving(this.editing.unsaved, () => {
    const id = this.id();
    return id ? addressOf('editServiceProvider', { id }) : addressOf('createServiceProvider', {});
  });

  protected readonly isBegun = signal(false);
  /**
   * The saved seller, for the confirmation after the last step. `undefined` as soon as the user goes back and changes
   * something.
   */
  protected readonly done = computed(() =>
    Number(this.step()) === DONE && !this.editing.changes() ? this.editing.saved() : undefined,
  );
  protected readonly isNew = computed(() => this.done()?.isNew ?? !(this.id() || this.editing.record()));
  /** The type of an existing seller can't be changed, so the wizard starts with the second step. */
  protected readonly first = computed(() => (this.isNew() ? TYPE : PROFILE));
  protected readonly current = computed(() =>
    this.done() ? DONE : Math.min(Math.max(Number(this.step()) || 0, this.first()), LAST),
  );
  protected readonly names = computed(() =>
    stepsOf(this.editing.fields.type()).map((key) => capital(this.translations.get(key))),
  );
  protected readonly missing = computed(() => {
    const steps = this.current() < LAST ? [this.current()] : [2, 3, 4, 5, 6];
    return steps.filter((step) => hasGaps(this.editing.fields, step));
  });
  protected readonly action = computed((): TextKey => {
    if (this.current() < LAST) {
      return 'NOUNS.NEXT';
    }
    if (!this.isNew()) {
      return 'VERBS.UPDATE';
    }
    return this.missing().length > 0 ? 'PHRASE.LABEL_41' : 'VERBS.CREATE';
  });

  protected readonly steps = { TYPE, PROFILE, LAST };

  constructor() {
    beginStepsAtTop(() => (this.isBegun() ? this.current() : undefined), 'h2');
    effect(() => {
      const id = this.id();
      untracked(() => id && this.seller.ask(() => this.service.getProvider(Number(id))));
    });
    effect(() => {
      if (this.seller.answer() || !this.id()) {
        untracked(() => void this.begin());
      }
    });
    // If the page closes because the session has ended, keep the user's input and the page to return to until the next
    // login.
    inject(DestroyRef).onDestroy(() => (this.isLeft() ? forgetWayBack() : this.editing.unsaved.keep()));
  }

  protected async submit(event: Event): Promise<void> {
    event.preventDefault();
    const obstacle = this.obstacle(event.target as HTMLFormElement);
    if (obstacle) {
      obstacle.checkValidity();
      obstacle.focus();
    } else if (this.current() < LAST) {
      await this.goTo(this.current() + 1);
    } else if (lacksAuthority(this.editing.fields)) {
      // Return to the first step, where the user still has to confirm their authority to act for the organization. The
      // browser's Forward button may have skipped that check.
      this.goBack(LAST - TYPE);
    } else {
      await this.save();
    }
  }

  protected goBack(steps = 1): void {
    this.location.historyGo(-steps);
  }

  /** Starts with the first step. After a reload, the URL may name a later one, but the user's input is lost. */
  private async begin(): Promise<void> {
    if (this.step()) {
      await this.stateRouter.changeQuery({ step: null }, { replaceUrl: true });
    }
    const isSaving = this.editing.begin();
    this.isBegun.set(true);
    if (isSaving) {
      await this.goTo(LAST);
      await this.save();
    }
  }

  private async save(): Promise<void> {
    let isSaved = false;
    const isHere = await this.saving.run(async (abortSignal) => {
      // Wait for the scan of a person's identity document. If its upload fails now, stop: the next attempt saves the
      // seller without it.
      const isBroken = this.editing.fields.type() === 'PERSONAL' && (await this.scan.breaks());
      if (isBroken || abortSignal.aborted) {
        return;
      }
      await this.editing.save();
      const failure = this.editing.saving.failure();
      if (failure) {
        throw failure;
      }
      isSaved = true;
    });
    if (!isSaved || !isHere || this.isLeft()) {
      return;
    }
    const { id, isNew } = this.editing.saved()!;
    const back = isNew && wayBackWith(id);
    if (back) {
      keepTargetState(back);
      await this.stateRouter.resume();
    } else {
      await this.goTo(DONE);
    }
  }

  private goTo(step: number): Promise<void> {
    return this.stateRouter.changeQuery({ step });
  }

  /**
   * Returns the first field that prevents the next step: one with an invalid value, or the empty title of the seller.
   * Other fields may stay empty.
   */
  private obstacle(form: HTMLFormElement): HTMLInputElement | undefined {
    const isNameless = this.current() === PROFILE && !this.editing.values().title.trim();
    return [...form.querySelectorAll<HTMLInputElement>('input, select, textarea')].find(
      ({ validity, value }) => !validity.valid && (isNameless || value.trim()),
    );
  }
}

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

import type { ListedProvider, ProviderData } from '../../../contract/store';
import { besideOthers } from '../../core/beside-others';
import { Loading } from '../../core/loading';
import { CreateOnce } from '../../core/once';
import { Sending } from '../../core/sending';
import { Auth } from '../../session/auth';
import { StateRouter } from '../../session/state-router';
import { addressOf } from '../../session/states';
import { keepTargetState } from '../../session/target-state';
import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey, Translations } from '../../startup/translations';
import { beginStepsAtTop } from '../../ui/begin-steps-at-top';
import { Leaving } from '../../ui/dialogs/leaving';
import { Editing } from '../../ui/forms/editing';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { CapitalPipe, capital } from '../../ui/text/capital-pipe';
import { VnLoading } from '../../ui/vn-loading';
import { VnStepper } from '../../ui/vn-stepper';
import { hasGaps } from './seller-gaps';
import { newSeller, readSeller, writeSeller } from './seller-record';
import { DONE, LAST, PROFILE, TYPE, sellerSteps } from './seller-steps';
import type { SellerWords } from './seller-words';
import { ServiceProviderService } from './service-provider-service';
import { IdentityScan } from './steps/identity-scan';
import { VnIdentityDocument } from './steps/vn-identity-document';
import { VnOrganizationDetails } from './steps/vn-organization-details';
import { VnSellerAddress } from './steps/vn-seller-address';
import { VnSellerBirth } from './steps/vn-seller-birth';
import { VnSellerIban } from './steps/vn-seller-iban';
import { VnSellerNames } from './steps/vn-seller-names';
import { VnSellerProfile } from './steps/vn-seller-profile';
import { VnSellerSaved } from './vn-seller-saved';
import { VnSellerType } from './vn-seller-type';
import { forgetWayBack, wayBackWith } from './way-back';

type Seller = ProviderData & { id: number };

/** Makes the user a seller, or changes what is known of one. */
@Component({
  selector: 'vn-service-provider',
  imports: [
    CapitalPipe,
    TranslatePipe,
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
  private readonly service = inject(ServiceProviderService);
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);
  private readonly user = inject(Auth).user;
  private readonly scan = inject(IdentityScan);
  private readonly profile = viewChild(VnSellerProfile);
  private isLeft = false;

  /** From the address: the one to change. */
  readonly id = input<string>();
  /** From its query, so that the browser's own way back leads one step back. */
  readonly step = input<string>();

  protected readonly seller = new Loading<Seller>();
  protected readonly editing = new Editing<SellerWords, Seller | undefined>({
    key: (seller) => `seller ${seller?.id ?? ''}`,
    thing: this.seller.answer,
    words: (seller) => (seller ? readSeller(seller) : newSeller(this.ownName())),
    name: ({ title }) => title,
    isBusy: () => this.profile()?.isBusy() ?? false,
    outcome: { underWay: 'MISC.SAVING', done: 'MISC.SAVED' },
    change: async (before, after, { id }) => {
      const now = readSeller(await this.service.getProvider(id));
      const { info } = await this.service.update(id, writeSeller(besideOthers(before, after, now)));
      this.saved.set({ id, info });
    },
    create: () => {
      const createOnce = new CreateOnce<Pick<ListedProvider, 'id' | 'title'>>(() => this.service.list());
      return async (words) => {
        const data = writeSeller(words);
        const made = await createOnce.run(
          data,
          () => this.service.create(data).then(({ id, info }) => ({ id, info, title: data.title })),
          ({ title }) => title === data.title,
        );
        this.saved.set({ info: '', ...made });
        return { ...data, id: made.id };
      };
    },
  });
  /** For the scan. Nothing is sent yet, and whoever leaves now is asked. */
  protected readonly waiting = new Sending();
  protected readonly saved = signal<{ id: number; info: string } | undefined>(undefined);

  protected readonly first = computed(() => (this.id() ? PROFILE : TYPE));
  protected readonly isBegun = signal(false);
  protected readonly current = computed(() => {
    const step = Number(this.step()) || this.first();
    return Math.min(Math.max(step, this.first()), this.saved() ? DONE : LAST);
  });
  protected readonly names = computed(() =>
    sellerSteps[this.editing.fields.type()].map((key) => capital(this.translations.get(key))),
  );
  protected readonly missing = computed(() => {
    const steps = this.current() < LAST ? [this.current()] : [2, 3, 4, 5, 6];
    return steps.filter((step) => hasGaps(this.editing.fields, step));
  });
  protected readonly action = computed((): TextKey => {
    if (this.current() < LAST) {
      return 'NOUNS.NEXT';
    }
    if (this.editing.thing()) {
      return 'VERBS.UPDATE';
    }
    return this.missing().length > 0 ? 'PHRASE.LABEL_41' : 'VERBS.CREATE';
  });

  protected readonly steps = { TYPE, PROFILE, LAST, DONE };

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
    this.holdWords();
  }

  protected async submit(event: Event): Promise<void> {
    event.preventDefault();
    const obstacle = this.obstacle(event.target as HTMLFormElement);
    if (obstacle) {
      obstacle.checkValidity();
      obstacle.focus();
    } else if (this.current() < LAST) {
      this.introduce();
      await this.goTo(this.current() + 1);
    } else {
      await this.save();
    }
  }

  /** All steps lie behind each other in the browser's history. */
  protected goBack(steps = 1): void {
    this.location.historyGo(-steps);
  }

  /** The second half of a double click was meant for the step before. */
  protected takeOnce(press: MouseEvent): void {
    if (press.detail > 1 && this.current() === LAST) {
      press.preventDefault();
    }
  }

  /** What was typed before a reload is gone, and with it the way to where that was. */
  private async begin(): Promise<void> {
    if (this.step()) {
      await this.stateRouter.changeQuery({ step: null }, { replaceUrl: true });
    }
    this.editing.begin();
    this.isBegun.set(true);
  }

  private async save(): Promise<void> {
    const isNew = !this.editing.thing();
    let isBroken = false;
    const isHere = await this.waiting.run(async () => {
      // An organization has none, whatever was chosen before.
      isBroken = this.editing.fields.type() === 'PERSONAL' && (await this.scan.breaks());
    });
    // The next press goes on without it.
    if (!isHere || isBroken || this.editing.saving.underWay()) {
      return;
    }
    await this.editing.save();
    if (this.isLeft || this.editing.saving.failure() || !this.saved()) {
      return;
    }
    const back = isNew && wayBackWith(this.saved()!.id);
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

  /** What is missing can follow later. Only what is typed wrong has to be put right, and a seller needs a title. */
  private obstacle(form: HTMLFormElement): HTMLInputElement | undefined {
    const isNameless = this.current() === PROFILE && !this.editing.words().title.trim();
    return [...form.querySelectorAll<HTMLInputElement>('input, select, textarea')].find(
      ({ validity, value }) => !validity.valid && (isNameless || value.trim()),
    );
  }

  /** Whoever represents the organization need not write their own name. */
  private introduce(): void {
    const { isRepresentative, rep_firstname, rep_surname } = this.editing.words();
    if (this.current() === TYPE && isRepresentative && !rep_firstname && !rep_surname) {
      const { name = '', surname = '' } = this.user() ?? {};
      this.editing.write({ rep_firstname: name, rep_surname: surname });
    }
  }

  private ownName(): string {
    const { name, surname } = this.user()!;
    return `${name} ${surname}`;
  }

  /** They are lost neither on the way elsewhere nor with the session. */
  private holdWords(): void {
    const over = new AbortController();
    const stay = inject(Leaving).join(async () => {
      const id = this.id();
      const here = id ? addressOf('editServiceProvider', { id }) : addressOf('createServiceProvider', {});
      if (this.stateRouter.staysBelow(here)) {
        return true;
      }
      this.isLeft = await this.editing.unsaved.mayDiscard(over.signal);
      if (this.isLeft) {
        forgetWayBack();
      }
      return this.isLeft;
    });
    inject(DestroyRef).onDestroy(() => {
      stay();
      over.abort();
      if (!this.isLeft) {
        this.isLeft = true;
        this.editing.unsaved.keep();
      }
    });
  }
}
